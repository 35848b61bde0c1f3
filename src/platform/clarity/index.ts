/**
 * Stand-in for the SDK of Microsoft Clarity, which records sessions, in builds without it. Only records the calls for
 * the sandbox.
 */
import { recordSdkCall } from '../recorder';

export const startClarity = (projectId: string) => recordSdkCall('clarity', 'start', { projectId });
export const setClarityScreen = (name: string) => recordSdkCall('clarity', 'screen', { name });

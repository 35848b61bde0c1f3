/** Replaces the SDK of Microsoft Clarity, which records sessions, in builds without it. Only records the calls. */
import { recordSdkCall } from '../recorder';

export const startClarity = (projectId: string) => recordSdkCall('clarity', 'start', { projectId });
export const setClarityScreen = (name: string) => recordSdkCall('clarity', 'screen', { name });

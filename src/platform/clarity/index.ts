/** Records the calls for session recordings, in builds without Microsoft Clarity. */
import { recordSdkCall } from '../recorder';

export const startClarity = (projectId: string) => recordSdkCall('clarity', 'start', { projectId });
export const setClarityScreen = (name: string) => recordSdkCall('clarity', 'screen', { name });

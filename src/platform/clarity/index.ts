/** Session recording. */
import { recordSdkCall } from '../recorder';

export const startClarity = (projectId: string) => recordSdkCall('clarity', 'start', { projectId });
export const setClarityScreen = (name: string) => recordSdkCall('clarity', 'screen', { name });

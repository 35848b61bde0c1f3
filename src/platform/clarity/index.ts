/** Session recording. */
import { record } from '../recorder';

export const startClarity = (projectId: string) => record('clarity', 'start', { projectId });
export const setClarityScreen = (name: string) => record('clarity', 'screen', { name });

import { wait } from './wait';

/** Asks for code until it is there: the browser fetches it over a line that may be lost, and come back. */
export const loadCode = <Module>(load: () => Promise<Module>): Promise<Module> =>
  load().catch(() => wait(1000).then(() => loadCode(load)));

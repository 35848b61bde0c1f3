import { logForDeveloper } from './log';

const RETRY_DELAY_MS = 1000;

/** Asks for code until it is there: the browser fetches it over a line that may be lost, and come back. */
export const loadCode = <Module>(load: () => Promise<Module>): Promise<Module> =>
  load().catch(async (error) => {
    logForDeveloper(error);
    await new Promise((resolve) => setTimeout(resolve, RETRY_DELAY_MS));
    return loadCode(load);
  });

import { logForDeveloper } from './log';

const RETRY_DELAY_MS = 1000;

/**
 * Loads code with `import()`, and retries until it succeeds. Without a connection, the browser can't load it. In Jest
 * tests, `import()` never works, so test such code by itself.
 */
export const importWithRetry = <Module>(load: () => Promise<Module>): Promise<Module> =>
  load().catch(async (error) => {
    logForDeveloper(error);
    await new Promise((resolve) => setTimeout(resolve, RETRY_DELAY_MS));
    return importWithRetry(load);
  });

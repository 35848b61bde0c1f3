import { logForDeveloper } from './log';

const RETRY_DELAY_MS = 1000;

/**
 * Loads code with `import()`, and retries until this succeeds, because a browser can't load code while it is offline.
 * In Jest, `import()` never works, so test the loaded code without this function.
 */
export const importWithRetry = <Module>(load: () => Promise<Module>): Promise<Module> =>
  load().catch(async (error) => {
    logForDeveloper(error);
    await new Promise((resolve) => setTimeout(resolve, RETRY_DELAY_MS));
    return importWithRetry(load);
  });

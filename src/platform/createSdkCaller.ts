/** How ports speak to outside SDKs: one that is missing, fails or never answers costs its report, never the app. */
import { logFailure } from './log';

/**
 * Loads the SDK at each call, for some fail as early as that. Callers get no word of a failure, so whoever needs no
 * answer writes `void` and waits for nobody.
 */
export const createSdkCaller =
  <Sdk>(name: string, load: () => Sdk) =>
  async <Answer>(call: (sdk: Sdk) => Answer): Promise<Awaited<Answer> | undefined> => {
    try {
      return await call(load());
    } catch (error) {
      logFailure(`${name} failed:`, error);
    }
  };

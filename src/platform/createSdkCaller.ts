import { logFailure } from './log';

/**
 * Returns a function that calls an outside SDK, so that a missing or broken SDK can't break the app. If the call fails,
 * the error is logged and the result is undefined. Each `sdk.ts` makes all its calls this way.
 *
 * `load` runs at every call, because some SDKs already fail while they load. If you don't need the result, write `void`
 * instead of `await`, because an SDK may never respond.
 */
export const createSdkCaller =
  <Sdk>(name: string, load: () => Sdk) =>
  async <Result>(call: (sdk: Sdk) => Result): Promise<Awaited<Result> | undefined> => {
    try {
      return await call(load());
    } catch (error) {
      logFailure(`${name} failed:`, error);
    }
  };

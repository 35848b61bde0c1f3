/**
 * Sends the calls of outside SDKs to the sandbox instead, where developers and tests can read them. Does nothing in
 * builds without a sandbox.
 */
import { sandboxUrl } from '../hosts';
import { sendToSandbox } from './send';

export function recordSdkCall(sdk: string, name: string, data: unknown = {}) {
  if (sandboxUrl) sendToSandbox([{ sdk, name, data }]);
}

/**
 * Records a call that a real build makes to an outside SDK. Sends it to the sandbox, where developers and tests can
 * read it. Does nothing in builds without a sandbox.
 */
import { sandboxUrl } from '../hosts';
import { sendToSandbox } from './send';

export function recordSdkCall(sdk: string, name: string, data: unknown = {}) {
  if (sandboxUrl) sendToSandbox([{ sdk, name, data }]);
}

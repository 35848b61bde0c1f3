/**
 * Records a call to an outside SDK that isn't part of this build: sends it to the sandbox, where developers and tests
 * can read it. Does nothing in builds that don't use the sandbox.
 */
import { sandboxUrl } from '../hosts';
import { sendToSandbox } from './send';

export function recordSdkCall(sdk: string, name: string, data: unknown = {}) {
  if (sandboxUrl) sendToSandbox([{ sdk, name, data }]);
}

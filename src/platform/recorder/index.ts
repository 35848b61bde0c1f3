/** Stands behind the outside SDKs: tells the sandbox what they were told. Says nothing in a build without one. */
import { sandboxUrl } from '../hosts';
import { sendToSandbox } from './send';

export function recordSdkCall(sdk: string, name: string, data: unknown = {}) {
  if (sandboxUrl) sendToSandbox([{ sdk, name, data }]);
}

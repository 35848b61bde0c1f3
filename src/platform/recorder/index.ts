/** Stands behind the outside SDKs: tells the sandbox what they were told. Says nothing in a build without one. */
import { sandboxAddress } from '../hosts';
import { sendToSandbox } from './send';

export function record(sdk: string, name: string, data: unknown = {}) {
  if (sandboxAddress) sendToSandbox([{ sdk, name, data }]);
}

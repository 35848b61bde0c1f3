/** Stands behind the outside SDKs: tells the sandbox what they were told. Says nothing in a build without one. */
import { sandboxAddress } from '../hosts';
import { send } from './send';

export function record(sdk: string, name: string, data: unknown = {}) {
  if (sandboxAddress) send([{ sdk, name, data }]);
}

/** Tells the sandbox what the outside SDKs were told in one go: here, each request holds up the screen being drawn. */
import { sandboxAddress } from '../hosts';
import { send, type Told } from './send';

let waiting: Told[] = [];

export function record(sdk: string, name: string, data: unknown = {}) {
  if (!sandboxAddress) return;
  if (!waiting.length)
    setTimeout(() => {
      send(waiting);
      waiting = [];
    });
  waiting.push({ sdk, name, data });
}

/** Tells the sandbox what the outside SDKs were told in one go: here, each request holds up the screen being drawn. */
import { sandboxAddress } from '../hosts';
import { type SdkCall, sendToSandbox } from './send';

let waiting: SdkCall[] = [];

export function record(sdk: string, name: string, data: unknown = {}) {
  if (!sandboxAddress) return;
  if (!waiting.length)
    setTimeout(() => {
      sendToSandbox(waiting);
      waiting = [];
    });
  waiting.push({ sdk, name, data });
}

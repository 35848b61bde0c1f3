/** Tells the sandbox what the outside SDKs were told in one go: here, each request holds up the screen being drawn. */
import { sandboxUrl } from '../hosts';
import { type SdkCall, sendToSandbox } from './send';

let waitingCalls: SdkCall[] = [];

export function recordSdkCall(sdk: string, name: string, data: unknown = {}) {
  if (!sandboxUrl) return;
  if (!waitingCalls.length)
    setTimeout(() => {
      sendToSandbox(waitingCalls);
      waitingCalls = [];
    });
  waitingCalls.push({ sdk, name, data });
}

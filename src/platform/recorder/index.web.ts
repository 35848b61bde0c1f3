/** Sends the calls of outside SDKs to the sandbox. Sends them together, because each request delays the next frame. */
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

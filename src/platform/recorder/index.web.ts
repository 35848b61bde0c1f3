/**
 * Records calls to outside SDKs that aren't part of this build. Sends them to the sandbox together, because each
 * request delays the next frame on the screen.
 */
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

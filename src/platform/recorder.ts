/** Stands behind the outside SDKs: tells the sandbox what they were told. Says nothing in a build without one. */
import { sandboxAddress } from './hosts';

export function record(sdk: string, name: string, data: unknown = {}) {
  if (!sandboxAddress) return;
  fetch(`${sandboxAddress}/sandbox/events`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ sdk, name, data }),
  }).catch(() => undefined);
}

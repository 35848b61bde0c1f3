import { sandboxUrl } from '../hosts';

export interface SdkCall {
  sdk: string;
  name: string;
  data: unknown;
}

export const sendToSandbox = (calls: readonly SdkCall[]) => {
  fetch(`${sandboxUrl}/sandbox/events`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(calls),
  }).catch(() => undefined);
};

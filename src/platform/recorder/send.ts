import { sandboxAddress } from '../hosts';

export interface Told {
  sdk: string;
  name: string;
  data: unknown;
}

export const send = (told: readonly Told[]) => {
  fetch(`${sandboxAddress}/sandbox/events`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(told),
  }).catch(() => undefined);
};

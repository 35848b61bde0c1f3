/** What tests of the running app share: the real store and workers against the real sandbox, in one process. */
import { createStore } from '@/shell/store';
import type { RootState } from '@/shell/store/reducers';
import * as watchers from '@/shell/store/watchers';
import type { Fault } from '../sandbox/faults';
import { stored } from './storage';

const control = async <Answer>(path: string, body?: unknown) => {
  const init = body ? { method: 'POST', body: JSON.stringify(body) } : {};
  return (await fetch(`http://sandbox/sandbox/${path}`, init)).json() as Promise<Answer>;
};

export interface Received {
  method: string;
  url: string;
  headers: Record<string, string>;
  body: string;
}

/** The requests that the services got, newest last. */
export const received = (match = '') => control<Received[]>(`received?match=${encodeURIComponent(match)}`);
export const sdkEvents = (name = '') =>
  control<{ sdk: string; name: string; data: Record<string, unknown> }[]>(`events?name=${name}`);
export const fault = (one: Partial<Fault> & { match: string }) => control('fault', one);
export const scenario = (name: string) => control('reset', { scenario: name });

/** A phone after its first installation, and services on a fresh day. */
export async function freshStart() {
  stored.clear();
  await scenario('default');
}

/** Puts values where the app finds them after a restart. */
export const remember = (values: Record<string, unknown>) => {
  for (const [key, value] of Object.entries(values)) stored.set(key, JSON.stringify(value));
};

/** The app's store, with a way to wait for what should happen in it. */
export function startApp() {
  // Jest can't fetch code late by itself.
  const { store, persistor, started } = createStore(async () => watchers);
  const until = (happened: (state: RootState) => unknown) =>
    new Promise<void>((resolve) => {
      const look = () => {
        if (!happened(store.getState())) return;
        stop();
        resolve();
      };
      const stop = store.subscribe(look);
      look();
    });
  return { store, persistor, until, restored: started };
}

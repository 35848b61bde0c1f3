import { LOST } from '../sandbox/faults';

declare global {
  var nodeWeb: Record<string, unknown>;
}

// The first test of a file loads much of the app, maybe on a machine that is busy building it.
jest.setTimeout(30000);

for (const [name, value] of Object.entries(globalThis.nodeWeb)) {
  Object.defineProperty(globalThis, name, { value, writable: true, configurable: true });
}

/** Loaded at the first request, for many tests make none. */
let sandbox: typeof import('../sandbox/app').sandbox | undefined;

/** Every request of a test is answered by the sandbox, in the same process. */
globalThis.fetch = async (input, init) => {
  sandbox ??= (require('../sandbox/app') as typeof import('../sandbox/app')).sandbox;
  const request = new Request(input, init);
  const abort = new Promise<never>((_, reject) => {
    request.signal.addEventListener('abort', () => reject(new DOMException('Aborted', 'AbortError')));
  });
  const answer = await Promise.race([sandbox.fetch(request), abort]);
  if (answer.headers.has(LOST)) throw new TypeError('Network request failed');
  return answer;
};

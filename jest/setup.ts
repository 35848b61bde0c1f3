import { LOST } from '../sandbox/faults';
import { waitForRelease } from './hold';
import { finishLostRequest as mockFinishLostRequest, repeatFirstResponse } from './secondTry';

declare global {
  var nodeWeb: Record<string, unknown>;
}

// For what hangs. A whole checkout takes seconds, and ten times as long on a machine that is slow and busy.
jest.setTimeout(120_000);

jest.mock('@testing-library/react-native', () => {
  const library = jest.requireActual('@testing-library/react-native');
  // A busy machine needs more than the usual second for a screen.
  library.configure({ asyncUtilTimeout: 5000 });
  return library;
});

/** What fails says why, without the tree of all views; `screen.debug()` shows that. */
jest.mock('@testing-library/react-native/build/helpers/format-element', () => {
  const actual = jest.requireActual('@testing-library/react-native/build/helpers/format-element');
  return {
    ...actual,
    formatJson: (tree: unknown, options?: object) => (options ? actual.formatJson(tree, options) : ''),
  };
});

jest.mock('../src/services/wait', () => ({
  ...jest.requireActual('../src/services/wait'),
  waitBeforeRetry: () => mockFinishLostRequest(),
}));

for (const [name, value] of Object.entries(globalThis.nodeWeb)) {
  Object.defineProperty(globalThis, name, { value, writable: true, configurable: true });
}

/** Loaded at the first request, for many tests make none. */
let sandbox: typeof import('../sandbox/app').sandbox | undefined;

/** Every request of a test is answered by the sandbox, in the same process. */
globalThis.fetch = (input, init) =>
  repeatFirstResponse(init?.signal, async () => {
    sandbox ??= (require('../sandbox/app') as typeof import('../sandbox/app')).sandbox;
    const request = new Request(input, init);
    const abort = new Promise<never>((_, reject) => {
      request.signal.addEventListener('abort', () => reject(new DOMException('Aborted', 'AbortError')));
    });
    const arrival = waitForRelease(request.url);
    const answered = Promise.resolve(sandbox.fetch(request));
    const answer = await Promise.race([answered.finally(() => arrival), abort]);
    if (answer.headers.has(LOST)) throw new TypeError('Network request failed');
    return answer;
  });

import { DROPPED_RESPONSE_HEADER } from '../sandbox/faults';
import { waitForRelease } from './holdResponse';
import { finishLostRequest as mockFinishLostRequest, repeatFirstResponse } from './retries';

declare global {
  var nodeWeb: Record<string, unknown>;
}

// Ends a test that hangs. A whole checkout takes some seconds, and ten times as long on a slow and busy machine.
jest.setTimeout(120_000);

jest.mock('@testing-library/react-native', () => {
  const library = jest.requireActual('@testing-library/react-native');
  // On a busy machine, a screen may need more than the default second.
  library.configure({ asyncUtilTimeout: 5000 });
  return library;
});

// Leaves the tree of all views out of error messages. `screen.debug()` still prints it.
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

/** Loads at the first request, because many tests send none. */
let sandbox: typeof import('../sandbox/app').sandbox | undefined;

/** Passes every request to the sandbox, which runs in the same process. */
globalThis.fetch = (input, init) =>
  repeatFirstResponse(init?.signal, async () => {
    sandbox ??= (require('../sandbox/app') as typeof import('../sandbox/app')).sandbox;
    const request = new Request(input, init);
    const abort = new Promise<never>((_, reject) => {
      request.signal.addEventListener('abort', () => reject(new DOMException('Aborted', 'AbortError')));
    });
    const release = waitForRelease(request.url);
    const sending = Promise.resolve(sandbox.fetch(request));
    const response = await Promise.race([sending.finally(() => release), abort]);
    if (response.headers.has(DROPPED_RESPONSE_HEADER)) throw new TypeError('Network request failed');
    return response;
  });

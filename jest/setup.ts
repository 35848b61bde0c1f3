import { DROPPED_RESPONSE_HEADER } from '../sandbox/faults';
import { getReleasePromise } from './holdResponse';
import { deliverLostRequest as mockDeliverLostRequest, sendUnlessRetry } from './retries';

declare global {
  /** Node's own `fetch` and related classes, from `environment.js`. */
  var nodeWebApis: Record<string, unknown>;
}

// Ends a test that hangs. The longest tests take some seconds, and ten times as long on a slow and busy machine.
jest.setTimeout(120_000);

jest.mock('@testing-library/react-native', () => {
  const library = jest.requireActual('@testing-library/react-native');
  // On a busy machine, a screen may need more than one second, which is the default.
  library.configure({ asyncUtilTimeout: 5000 });
  return library;
});

// Shortens error messages: they would contain the tree of all views. `screen.debug()` still prints it.
jest.mock('@testing-library/react-native/build/helpers/format-element', () => {
  const actual = jest.requireActual('@testing-library/react-native/build/helpers/format-element');
  return {
    ...actual,
    formatJson: (tree: unknown, options?: object) => (options ? actual.formatJson(tree, options) : ''),
  };
});

jest.mock('../src/services/wait', () => ({
  ...jest.requireActual('../src/services/wait'),
  waitBeforeRetry: () => mockDeliverLostRequest(),
}));

for (const [name, value] of Object.entries(globalThis.nodeWebApis)) {
  Object.defineProperty(globalThis, name, { value, writable: true, configurable: true });
}

/** The sandbox. It is loaded at the first request, because many tests send none. */
let sandbox: typeof import('../sandbox/app').sandbox | undefined;

/** Passes every request to the sandbox, which runs in the same process. */
globalThis.fetch = (input, init) =>
  sendUnlessRetry(init?.signal, async () => {
    sandbox ??= (require('../sandbox/app') as typeof import('../sandbox/app')).sandbox;
    const request = new Request(input, init);
    const aborted = new Promise<never>((_, reject) => {
      request.signal.addEventListener('abort', () => reject(new DOMException('Aborted', 'AbortError')));
    });
    const release = getReleasePromise(request.url);
    const releasedResponse = Promise.resolve(sandbox.fetch(request)).finally(() => release);
    const response = await Promise.race([releasedResponse, aborted]);
    if (response.headers.has(DROPPED_RESPONSE_HEADER)) throw new TypeError('Network request failed');
    return response;
  });

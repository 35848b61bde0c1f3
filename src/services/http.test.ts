import { getReceivedRequests, resetAppAndSandbox, simulateFault } from '../../jest/app';
import { retries } from '../../jest/retries';
import { simulatePhoneSleep } from '../../jest/simulatePhoneSleep';
import type { Fault } from '../../sandbox/faults';
import { type RequestOptions, sendBackendRequest } from './http';

beforeEach(resetAppAndSandbox);
afterEach(() => {
  retries.areSentToSandbox = false;
  jest.useRealTimers();
});

test('every null in a response is replaced by undefined', async () => {
  const body = { firstName: null, addresses: [{ line1: 'Lake View Road', line2: null }] };
  await simulateFault({ match: 'users/current', status: 200, body });
  expect(await sendBackendRequest({ path: 'users/current' })).toStrictEqual({
    firstName: undefined,
    addresses: [{ line1: 'Lake View Road', line2: undefined }],
  });
});

const PATH = 'cmsNavigationData';
const sendRequest = (options: RequestOptions = {}) =>
  sendBackendRequest({ version: 'v3', cache: true, path: PATH, textAllowed: true, ...options }).then(
    () => 'succeeds',
    () => 'fails',
  );

test.each<[request: string, outcome: string, attempts: number, RequestOptions, Partial<Fault>]>([
  ['a GET whose connection was lost', 'succeeds', 2, {}, { drop: 'before' }],
  ['a GET that a gateway failed to deliver', 'succeeds', 2, {}, { status: 503 }],
  ['a GET that got HTML', 'succeeds', 2, { textAllowed: false }, { status: 200, body: '<html>' }],
  ['a GET whose connection was lost twice', 'fails', 2, {}, { drop: 'after', times: 2 }],
  ['a GET that got a server error', 'fails', 1, {}, { status: 500 }],
  ['a POST whose connection was lost', 'fails', 1, { method: 'POST' }, { drop: 'after' }],
  ['a GET that must not be retried', 'fails', 1, { isRepeatable: false }, { status: 502 }],
])('%s %s after %i attempt(s)', async (_, outcome, attempts, options, simulatedFault) => {
  retries.areSentToSandbox = true;
  await simulateFault({ match: PATH, ...simulatedFault });
  expect(await sendRequest(options)).toBe(outcome);
  expect(await getReceivedRequests(PATH)).toHaveLength(attempts);
});

test.each<[string, RequestOptions, number]>([
  ['a GET', {}, 45],
  ['a POST', { method: 'POST' }, 90],
  ['a request with its own timeout', { timeout: 7000 }, 7],
])("if %s gets no response, it fails after its timeout and isn't retried", async (_, options, seconds) => {
  retries.areSentToSandbox = true;
  await simulateFault({ match: PATH, delayMs: 3_600_000 });
  jest.useFakeTimers();
  let outcome = 'is running';
  void sendRequest(options).then((result) => {
    outcome = result;
  });
  await jest.advanceTimersByTimeAsync(seconds * 1000 - 500);
  expect(outcome).toBe('is running');
  await jest.advanceTimersByTimeAsync(3000);
  expect(outcome).toBe('fails');
  expect(await getReceivedRequests(PATH)).toHaveLength(1);
});

test('a request fails after its timeout if the response body never ends', async () => {
  jest.useFakeTimers();
  const stalled = { ok: true, status: 200, text: () => new Promise(() => {}) };
  const fetching = jest.spyOn(globalThis, 'fetch').mockResolvedValue(stalled as unknown as Response);
  const outcome = sendRequest();
  await jest.advanceTimersByTimeAsync(45_000);
  fetching.mockRestore();
  expect(await outcome).toBe('fails');
});

test('if a response arrives while the phone sleeps, it is read when the phone wakes up', async () => {
  await simulateFault({ match: PATH, delayMs: 2000 });
  jest.useFakeTimers();
  const outcome = sendRequest();
  await jest.advanceTimersByTimeAsync(1000);
  simulatePhoneSleep(3_600_000);
  await jest.advanceTimersByTimeAsync(1000);
  expect(await outcome).toBe('succeeds');
});

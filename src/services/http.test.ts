import { getReceivedRequests, resetAppAndSandbox, simulateFault } from '../../jest/app';
import { retrySettings } from '../../jest/retries';
import { simulatePhoneSleep } from '../../jest/simulatePhoneSleep';
import type { Fault } from '../../sandbox/faults';
import { commerceRequest, type RequestOptions } from './http';

beforeEach(resetAppAndSandbox);
afterEach(() => {
  retrySettings.reachesSandbox = false;
  jest.useRealTimers();
});

test('null in a response is replaced by undefined', async () => {
  const body = { firstName: null, addresses: [{ line1: 'Lake View Road', line2: null }] };
  await simulateFault({ match: 'users/current', status: 200, body });
  expect(await commerceRequest({ path: 'users/current' })).toStrictEqual({
    firstName: undefined,
    addresses: [{ line1: 'Lake View Road', line2: undefined }],
  });
});

const PATH = 'cmsNavigationData';
const sendRequest = (options: RequestOptions = {}) =>
  commerceRequest({ version: 'v3', cache: true, path: PATH, textAllowed: true, ...options }).then(
    () => 'succeeds',
    () => 'fails',
  );

test.each<[string, RequestOptions, Partial<Fault>, string, number]>([
  ['a GET whose connection was lost', {}, { drop: 'before' }, 'succeeds', 2],
  ['a GET that a gateway failed to deliver', {}, { status: 503 }, 'succeeds', 2],
  ['a GET that got HTML', { textAllowed: false }, { status: 200, body: '<html>' }, 'succeeds', 2],
  ['a GET whose connection was lost twice', {}, { drop: 'after', times: 2 }, 'fails', 2],
  ['a GET that got a server error', {}, { status: 500 }, 'fails', 1],
  ['a POST whose connection was lost', { method: 'POST' }, { drop: 'after' }, 'fails', 1],
  ['a GET that must not be repeated', { isRepeatable: false }, { status: 502 }, 'fails', 1],
])('%s is only retried if that is safe and may help', async (_, options, simulatedFault, outcome, times) => {
  retrySettings.reachesSandbox = true;
  await simulateFault({ match: PATH, ...simulatedFault });
  expect(await sendRequest(options)).toBe(outcome);
  expect(await getReceivedRequests(PATH)).toHaveLength(times);
});

test.each<[string, RequestOptions, number]>([
  ['a GET', {}, 45],
  ['a POST', { method: 'POST' }, 90],
  ['a request with its own timeout', { timeout: 7000 }, 7],
])('%s without a response fails after its timeout, without a retry', async (_, options, seconds) => {
  retrySettings.reachesSandbox = true;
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

test('a response that arrived while the phone was asleep is still read when it wakes up', async () => {
  await simulateFault({ match: PATH, delayMs: 2000 });
  jest.useFakeTimers();
  const outcome = sendRequest();
  await jest.advanceTimersByTimeAsync(1000);
  simulatePhoneSleep(3_600_000);
  await jest.advanceTimersByTimeAsync(1000);
  expect(await outcome).toBe('succeeds');
});

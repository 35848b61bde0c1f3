import { createSdkCaller } from './createSdkCaller';

const fail = () => {
  throw new TypeError('secret');
};

afterEach(() => jest.restoreAllMocks());

test.each<[string, load: () => unknown, call: () => unknown]>([
  ['is missing', fail, () => 'answer'],
  ['fails', () => undefined, fail],
  ['fails later', () => undefined, async () => fail()],
])('an SDK that %s gives no answer, and only the kind of failure is written down', async (_, load, call) => {
  const logged = jest.spyOn(console, 'error').mockImplementation();
  expect(await createSdkCaller('Maps', load)(call)).toBeUndefined();
  expect(logged.mock.calls).toEqual([['Maps failed:', 'TypeError']]);
});

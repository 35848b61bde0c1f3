import { createSdkCaller } from './createSdkCaller';

const fail = () => {
  throw new TypeError('secret');
};

afterEach(() => jest.restoreAllMocks());

test.each<[string, load: () => unknown, call: () => unknown]>([
  ['is missing', fail, () => 'result'],
  ['fails', () => undefined, fail],
  ['fails after a while', () => undefined, async () => fail()],
])(
  'if an SDK %s, the result is undefined, and only the type of the error is logged',
  async (_, load, call) => {
    const logged = jest.spyOn(console, 'error').mockImplementation();
    expect(await createSdkCaller('Maps', load)(call)).toBeUndefined();
    expect(logged.mock.calls).toEqual([['Maps failed:', 'TypeError']]);
  },
);

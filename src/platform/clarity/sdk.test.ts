import { waitFor } from '@testing-library/react-native';
import { mockNativeModules } from '../../../jest/nativeModules';
import type * as recorder from './index';
import * as sdk from './sdk';

const clarity: typeof recorder = sdk;
const done = async () => true;

test('a phone without its native half goes on without a recording', async () => {
  const logged = jest.spyOn(console, 'error').mockImplementation();
  clarity.startClarity('project');
  clarity.setClarityScreen('Cart');
  await waitFor(() => expect(logged).toHaveBeenCalledTimes(2));
  expect(logged).toHaveBeenCalledWith('Session recording failed:', expect.any(String));
  logged.mockRestore();
});

test('a recording has its project, a quiet log and the names of the screens', async () => {
  const told = mockNativeModules({
    Clarity: { initialize: done, setCurrentScreenName: done },
    ClarityEmitter: { addListener: done, removeListeners: done },
  });
  clarity.startClarity('project');
  clarity.setClarityScreen('Cart');
  await waitFor(() =>
    expect(told).toEqual([
      ['initialize', 'project', null, 'None'],
      ['setCurrentScreenName', 'Cart'],
    ]),
  );
});

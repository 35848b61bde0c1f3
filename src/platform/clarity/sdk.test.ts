import { waitFor } from '@testing-library/react-native';
import { mockNativeModules } from '../../../jest/nativeModules';
import type * as recorder from './index';
import * as sdk from './sdk';

const clarity: typeof recorder = sdk;
const doNothing = async () => true;

test('if the native code for session recordings is missing, calls to it only log errors', async () => {
  const logged = jest.spyOn(console, 'error').mockImplementation();
  clarity.startClarity('project');
  clarity.setClarityScreen('Cart');
  await waitFor(() => expect(logged).toHaveBeenCalledTimes(2));
  expect(logged).toHaveBeenCalledWith('Session recording failed:', expect.any(String));
  logged.mockRestore();
});

test('session recording starts without console logs, and receives the names of the screens', async () => {
  const nativeCalls = mockNativeModules({
    Clarity: { initialize: doNothing, setCurrentScreenName: doNothing },
    ClarityEmitter: { addListener: doNothing, removeListeners: doNothing },
  });
  clarity.startClarity('project');
  clarity.setClarityScreen('Cart');
  await waitFor(() =>
    expect(nativeCalls).toEqual([
      ['initialize', 'project', null, 'None'],
      ['setCurrentScreenName', 'Cart'],
    ]),
  );
});

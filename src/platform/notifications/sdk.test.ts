import { mockNativeModules } from '../../../jest/nativeModules';
import { notifications } from './sdk';

test("if the SDK's native code is missing, `isGranted` returns undefined", async () => {
  const logged = jest.spyOn(console, 'error').mockImplementation();
  expect(await notifications.isGranted()).toBeUndefined();
  expect(logged).toHaveBeenCalled();
  logged.mockRestore();
});

test('the phone asks the shopper to allow notifications, and returns whether they are allowed', async () => {
  let status = 'denied';
  const nativeCalls = mockNativeModules({
    RNPermissions: {
      requestNotifications: async () => ({ status, settings: {} }),
      checkNotifications: async () => ({ status, settings: {} }),
    },
  });
  notifications.request(['alert', 'sound']);
  expect(await notifications.isGranted()).toBe(false);
  status = 'granted';
  expect(await notifications.isGranted()).toBe(true);
  expect(nativeCalls).toEqual([
    ['requestNotifications', ['alert', 'sound']],
    ['checkNotifications'],
    ['checkNotifications'],
  ]);
});

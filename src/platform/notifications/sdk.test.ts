import { mockNativeModules } from '../../../jest/nativeModules';
import { notifications } from './sdk';

test('a phone without its native half can say nothing', async () => {
  const logged = jest.spyOn(console, 'error').mockImplementation();
  expect(await notifications.isGranted()).toBeUndefined();
  expect(logged).toHaveBeenCalled();
  logged.mockRestore();
});

test('the system is asked for notifications, and says whether the shopper agreed', async () => {
  let status = 'denied';
  const told = mockNativeModules({
    RNPermissions: {
      requestNotifications: async () => ({ status, settings: {} }),
      checkNotifications: async () => ({ status, settings: {} }),
    },
  });
  notifications.request(['alert', 'sound']);
  expect(await notifications.isGranted()).toBe(false);
  status = 'granted';
  expect(await notifications.isGranted()).toBe(true);
  expect(told).toEqual([
    ['requestNotifications', ['alert', 'sound']],
    ['checkNotifications'],
    ['checkNotifications'],
  ]);
});

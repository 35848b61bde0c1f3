/*
 * Checks which loyalty number is reported for stored sign-in values, and how the position lookup
 * ends on success, refusal and timeout. The position tests change the shared object
 * `simulatedLocation`, which stands for the phone, and then compare the result or its error code:
 * 1 for a missing permission, 2 for no position, 3 for a timeout. After each of them, the saved
 * copy is written back, so that a change can't leak into the next test.
 */
import { Alert, Platform } from 'react-native';
import { getCurrentPosition } from '@/platform/position';
import { setStoredValues } from '../../../jest/app';
import { simulatedLocation } from '../../../jest/location';
import { storedTexts } from '../../../jest/storage';
import { geoSettings, getLoyaltyMemberId, getUserGeoLocation } from './loyaltyMember';

test.each([
  [{}, ''],
  [{ loggedIn_access_token: 'a' }, 'Non-KVZ customer'],
  [{ loggedIn_access_token: 'a', _kvzid: '77' }, '77'],
])('with the stored values %j, the reported loyalty number is "%s"', async (values, id) => {
  storedTexts.clear();
  setStoredValues(values);
  expect(await getLoyaltyMemberId()).toBe(id);
});

describe('position of the shopper', () => {
  const originalWhereabouts = { ...simulatedLocation };
  afterEach(() => {
    Object.assign(simulatedLocation, originalWhereabouts);
    jest.restoreAllMocks();
    jest.useRealTimers();
  });

  test('getUserGeoLocation returns a recent last position, otherwise the current one', async () => {
    const here = { latitude: 12.97, longitude: 77.59 };
    expect(await getUserGeoLocation()).toEqual({ isSuccess: true, location: here, locationError: null });
    const lastPosition = { latitude: 1, longitude: 2 };
    simulatedLocation.lastKnown = { coords: lastPosition };
    expect(await getUserGeoLocation()).toMatchObject({ location: lastPosition });
  });

  test.each([
    ['permission is denied', 1, { granted: false }],
    ['the phone finds no position', 2, { current: () => Promise.reject(new Error('No signal')) }],
  ])('if %s, getUserGeoLocation returns the error code %i', async (_, code, change) => {
    Object.assign(simulatedLocation, change);
    expect(await getUserGeoLocation()).toEqual({
      isSuccess: false,
      location: { latitude: '', longitude: '' },
      locationError: { code, message: expect.any(String) },
    });
  });

  test.each([
    ['OK', null],
    ['Ask Me Later', 1],
  ])(
    'if the shopper answers "%s" when Android explains the permission, the error code is %s',
    async (answer, code) => {
      jest.replaceProperty(Platform, 'OS', 'android');
      simulatedLocation.granted = false;
      // Grants the permission before pressing the button. So code 1 after "Ask Me Later" comes
      // from the answer alone, not from the phone.
      const explained = jest.spyOn(Alert, 'alert').mockImplementation((_title, _text, buttons = []) => {
        simulatedLocation.granted = true;
        buttons.find(({ text }) => text === answer)?.onPress?.();
      });
      const { locationError } = await getUserGeoLocation();
      expect(locationError?.code ?? null).toBe(code);
      // The permission is granted by now, so this second call must not explain it again.
      await getUserGeoLocation();
      expect(explained).toHaveBeenCalledTimes(1);
    },
  );

  test('the timeout for the position only starts when the shopper has turned on location', async () => {
    jest.useFakeTimers();
    // 60 s is longer than the 10 s in `geoSettings.timeout`. If the timeout started with the call,
    // it would end the lookup before location is on.
    simulatedLocation.switchingOn = new Promise((resolve) => setTimeout(resolve, 60_000));
    const position = getUserGeoLocation();
    await jest.advanceTimersByTimeAsync(60_000);
    expect(await position).toMatchObject({ isSuccess: true });
  });

  test('if the phone finds no position in time, the error code is 3', async () => {
    // This promise never settles, so only the timeout of 1 ms can end the lookup.
    simulatedLocation.current = () => new Promise(() => undefined);
    expect(await getCurrentPosition({ ...geoSettings, timeout: 1 })).toMatchObject({ error: { code: 3 } });
  });
});

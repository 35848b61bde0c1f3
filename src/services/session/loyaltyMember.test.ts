import { Alert, Platform } from 'react-native';
import { currentPosition } from '@/platform/position';
import { remember } from '../../../jest/app';
import { whereabouts } from '../../../jest/location';
import { stored } from '../../../jest/storage';
import { geoSettings, getLoyaltyMemberId, getUserGeoLocation } from './loyaltyMember';

test.each([
  [{}, ''],
  [{ loggedIn_access_token: 'a' }, 'Non-KVZ customer'],
  [{ loggedIn_access_token: 'a', _kvzid: '77' }, '77'],
])('with %j stored the loyalty id is "%s"', async (values, id) => {
  stored.clear();
  remember(values);
  expect(await getLoyaltyMemberId()).toBe(id);
});

describe('the position', () => {
  const usual = { ...whereabouts };
  afterEach(() => {
    Object.assign(whereabouts, usual);
    jest.restoreAllMocks();
    jest.useRealTimers();
  });

  test('is a recent one or a new one', async () => {
    const here = { latitude: 12.97, longitude: 77.59 };
    expect(await getUserGeoLocation()).toEqual({ isSuccess: true, location: here, locationError: null });
    const before = { latitude: 1, longitude: 2 };
    whereabouts.lastKnown = { coords: before };
    expect(await getUserGeoLocation()).toMatchObject({ location: before });
  });

  test.each([
    ['refused', 1, { granted: false }],
    ['not available', 2, { current: () => Promise.reject(new Error('No signal')) }],
  ])('%s has the code %i', async (_, code, change) => {
    Object.assign(whereabouts, change);
    expect(await getUserGeoLocation()).toEqual({
      isSuccess: false,
      location: { latitude: '', longitude: '' },
      locationError: { code, message: expect.any(String) },
    });
  });

  test.each([
    ['OK', null],
    ['Ask Me Later', 1],
  ])('is asked for with a reason on Android, where "%s" gives the failure %s', async (answer, code) => {
    jest.replaceProperty(Platform, 'OS', 'android');
    whereabouts.granted = false;
    const explained = jest.spyOn(Alert, 'alert').mockImplementation((_title, _text, buttons = []) => {
      whereabouts.granted = true;
      buttons.find(({ text }) => text === answer)?.onPress?.();
    });
    const { locationError } = await getUserGeoLocation();
    expect(locationError?.code ?? null).toBe(code);
    await getUserGeoLocation();
    expect(explained).toHaveBeenCalledTimes(1);
  });

  test('has its whole time once the shopper has switched location on', async () => {
    jest.useFakeTimers();
    whereabouts.switchedOn = new Promise((resolve) => setTimeout(resolve, 60_000));
    const position = getUserGeoLocation();
    await jest.advanceTimersByTimeAsync(60_000);
    expect(await position).toMatchObject({ isSuccess: true });
  });

  test('that takes too long has the code 3', async () => {
    whereabouts.current = () => new Promise(() => undefined);
    expect(await currentPosition({ ...geoSettings, timeout: 1 })).toMatchObject({ error: { code: 3 } });
  });
});

import type { LocationObject, LocationOptions } from 'expo-location';

export { LocationAccuracy as Accuracy } from 'expo-location/build/Location.types';

type Position = { coords: Pick<LocationObject['coords'], 'latitude' | 'longitude'> };

/** The phone of a test, its shopper's consent and where it is; a test may change all of it. */
export const whereabouts = {
  granted: true,
  lastKnown: null as Position | null,
  /** Until then, Android asks whether location may be switched on. */
  switchedOn: Promise.resolve(),
  current: async (): Promise<Position> => ({ coords: { latitude: 12.97, longitude: 77.59 } }),
};

/** Whoever doesn't share the position has said so before, and may be asked once more. */
export const getForegroundPermissionsAsync = async () => ({
  status: whereabouts.granted ? 'granted' : 'denied',
  canAskAgain: true,
});
export const requestForegroundPermissionsAsync = async () => ({ granted: whereabouts.granted });
export const getLastKnownPositionAsync = async () => whereabouts.lastKnown;
export const enableNetworkProviderAsync = () => whereabouts.switchedOn;
export async function getCurrentPositionAsync({ mayShowUserSettingsDialog }: LocationOptions) {
  if (mayShowUserSettingsDialog) await whereabouts.switchedOn;
  return whereabouts.current();
}

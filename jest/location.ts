import type { LocationObject, LocationOptions } from 'expo-location';

export { LocationAccuracy as Accuracy } from 'expo-location/build/Location.types';

type Position = { coords: Pick<LocationObject['coords'], 'latitude' | 'longitude'> };

/** The location permission and the position of the simulated phone. A test may change them. */
export const simulatedLocation = {
  granted: true,
  lastKnown: null as Position | null,
  /** Resolves when the shopper has switched on the phone's location, which Android asks them to do. */
  switchingOn: Promise.resolve(),
  current: async (): Promise<Position> => ({ coords: { latitude: 12.97, longitude: 77.59 } }),
};

/** Returns "denied" if the permission isn't granted, as if the shopper had refused it once. The app may ask again. */
export const getForegroundPermissionsAsync = async () => ({
  status: simulatedLocation.granted ? 'granted' : 'denied',
  canAskAgain: true,
});
export const requestForegroundPermissionsAsync = async () => ({ granted: simulatedLocation.granted });
export const getLastKnownPositionAsync = async () => simulatedLocation.lastKnown;
export const enableNetworkProviderAsync = () => simulatedLocation.switchingOn;
export async function getCurrentPositionAsync({ mayShowUserSettingsDialog }: LocationOptions) {
  if (mayShowUserSettingsDialog) await simulatedLocation.switchingOn;
  return simulatedLocation.current();
}

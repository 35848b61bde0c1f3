import {
  Accuracy,
  getCurrentPositionAsync,
  getLastKnownPositionAsync,
  requestForegroundPermissionsAsync,
} from 'expo-location';
import type { PositionAnswer, PositionRequest } from './types';

const failed = (code: number, message: string): PositionAnswer => ({
  location: null,
  error: { code, message },
});

async function locate({ enableHighAccuracy, maximumAge }: PositionRequest): Promise<PositionAnswer> {
  const { accuracy, metres } = enableHighAccuracy
    ? { accuracy: Accuracy.High, metres: 100 }
    : { accuracy: Accuracy.Balanced, metres: 1000 };
  const known = await getLastKnownPositionAsync({ maxAge: maximumAge, requiredAccuracy: metres });
  const { latitude, longitude } = (known ?? (await getCurrentPositionAsync({ accuracy }))).coords;
  return { location: { latitude, longitude }, error: null };
}

/** Asks for permission where it is still open. The time-out counts from the shopper's answer. */
export async function currentPosition(request: PositionRequest): Promise<PositionAnswer> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  try {
    const { granted } = await requestForegroundPermissionsAsync();
    if (!granted) return failed(1, 'The shopper does not share the position');
    const late = new Promise<PositionAnswer>((resolve) => {
      timer = setTimeout(() => resolve(failed(3, 'No position in time')), request.timeout);
    });
    return await Promise.race([locate(request), late]);
  } catch {
    return failed(2, 'No position available');
  } finally {
    clearTimeout(timer);
  }
}

import { useEffect, useState } from 'react';
import { isCameraAllowed } from '@/platform/camera';
import { logFailure } from '@/platform/log';

/**
 * Checks whether the app may use the camera. `isCameraAllowed` is undefined until the first check has ended. Checks again
 * whenever the page becomes visible, because the shopper may have changed the permission in the phone's settings. Call
 * `markCameraAllowed` when the shopper has given the permission on the page itself.
 */
export function useCameraPermission(isPageVisible: boolean) {
  const [isAllowed, setAllowed] = useState<boolean>();
  useEffect(() => {
    if (!isPageVisible) return;
    isCameraAllowed().then(setAllowed, (error) => {
      logFailure('Camera permission:', error);
      setAllowed(false);
    });
  }, [isPageVisible]);
  return { isCameraAllowed: isAllowed, markCameraAllowed: () => setAllowed(true) };
}

import { useEffect, useState } from 'react';
import { isCameraAllowed } from '@/platform/camera';
import { logFailure } from '@/platform/log';

/**
 * Returns whether the app may use the camera, and a function that sets this to true. Checks again whenever the page
 * becomes visible, because the shopper may have changed the permission in the phone's settings. Undefined until the
 * first check has ended.
 */
export function useCameraPermission(isInView: boolean) {
  const [isAllowed, setAllowed] = useState<boolean>();
  useEffect(() => {
    if (!isInView) return;
    isCameraAllowed().then(setAllowed, (error) => {
      logFailure('Camera permission:', error);
      setAllowed(false);
    });
  }, [isInView]);
  return [isAllowed, () => setAllowed(true)] as const;
}

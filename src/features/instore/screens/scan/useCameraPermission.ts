import { useEffect, useState } from 'react';
import { isCameraAllowed } from '@/platform/camera';
import { logFailure } from '@/platform/log';

/** Undefined until it is known. The shopper may have changed it in the system's settings meanwhile. */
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

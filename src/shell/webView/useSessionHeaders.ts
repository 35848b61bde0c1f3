import { useEffect, useState } from 'react';
import { getAppPlatform } from '@/services/http';
import { readStoredValue } from '@/services/storage';

/**
 * Returns request headers that contain the shopper's session. They are undefined until the session has been read from
 * the storage, which happens again whenever `isNeeded` becomes true.
 */
export function useSessionHeaders(isNeeded: boolean) {
  const [headers, setHeaders] = useState<Record<string, string>>();
  useEffect(() => {
    if (!isNeeded) return;
    void Promise.all([readStoredValue('loggedIn_access_token'), readStoredValue('_kvnub')]).then(
      ([accessToken, cartId]) => setHeaders({ at: accessToken, appid: getAppPlatform(), guid: cartId }),
    );
    return () => setHeaders(undefined);
  }, [isNeeded]);
  return headers;
}

import { useEffect, useState } from 'react';
import { getAppId } from '@/services/http';
import { getKey } from '@/services/storage';

/**
 * Returns request headers that contain the shopper's session. They are undefined until the session has been read from
 * the storage, which happens again whenever `isNeeded` becomes true.
 */
export function useSessionHeaders(isNeeded: boolean) {
  const [headers, setHeaders] = useState<Record<string, string>>();
  useEffect(() => {
    if (!isNeeded) return;
    void Promise.all([getKey('loggedIn_access_token'), getKey('_kvnub')]).then(([accessToken, cartId]) =>
      setHeaders({ at: accessToken, appid: getAppId(), guid: cartId }),
    );
    return () => setHeaders(undefined);
  }, [isNeeded]);
  return headers;
}

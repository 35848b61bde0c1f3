import { useEffect, useState } from 'react';
import { getAppId } from '@/services/http';
import { getKey } from '@/services/storage';

/**
 * Returns request headers with the shopper's session, or undefined until they have been read from the storage. They are
 * read again whenever `isNeeded` becomes true.
 */
export function useSessionHeaders(isNeeded: boolean) {
  const [headers, setHeaders] = useState<Record<string, string>>();
  useEffect(() => {
    if (!isNeeded) return;
    void Promise.all([getKey('loggedIn_access_token'), getKey('_kvnub')]).then(([at, guid]) =>
      setHeaders({ at, appid: getAppId(), guid }),
    );
    return () => setHeaders(undefined);
  }, [isNeeded]);
  return headers;
}

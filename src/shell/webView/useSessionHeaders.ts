import { useEffect, useState } from 'react';
import { getAppId } from '@/services/http';
import { getKey } from '@/services/storage';

/**
 * Returns headers with the shopper's session, or undefined until they have been read. They are read again when needed.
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

import { useEffect, useState } from 'react';
import { getAppId } from '@/services/http';
import { getKey } from '@/services/storage';

/** Who the shopper is, for pages that ask; undefined until it has been read, anew each time that it is needed. */
export function useSessionHeaders(needed: boolean) {
  const [headers, setHeaders] = useState<Record<string, string>>();
  useEffect(() => {
    if (!needed) return;
    void Promise.all([getKey('loggedIn_access_token'), getKey('_kvnub')]).then(([at, guid]) =>
      setHeaders({ at, appid: getAppId(), guid }),
    );
    return () => setHeaders(undefined);
  }, [needed]);
  return headers;
}

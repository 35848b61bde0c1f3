import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { getKey } from '@/app/keyValueStorage';
import { getUserInfo } from '@/features/auth/state/user';

/** Whether the shopper is signed in; undefined until storage has answered. */
export function useSignedIn() {
  const { customerPK } = useSelector(getUserInfo);
  const [signedIn, setSignedIn] = useState<boolean>();
  // Another customer has another token.
  useEffect(() => {
    void getKey('loggedIn_access_token').then((token) => setSignedIn(Boolean(token)));
  }, [customerPK]);
  return signedIn;
}

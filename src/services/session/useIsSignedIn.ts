import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { getUserInfo } from '@/services/session/user';
import { signOut } from './logout';
import { isShopperSignedIn } from './userStatus';

/** Returns whether the shopper is signed in, or undefined while this is still being read from the storage. */
export function useIsSignedIn() {
  const { customerPK } = useSelector(getUserInfo);
  const signOutState = useSelector(signOut.read);
  const [isSignedIn, setIsSignedIn] = useState<boolean>();
  // Read the storage again when `customerPK` changes, which means that a shopper has signed in or out. If the shopper's
  // details never loaded, only the state of the sign-out changes.
  useEffect(() => {
    void isShopperSignedIn().then(setIsSignedIn);
  }, [customerPK, signOutState]);
  return isSignedIn;
}

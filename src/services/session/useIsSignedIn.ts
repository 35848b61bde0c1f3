import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { getUserInfo } from '@/services/session/user';
import { isShopperSignedIn } from './userStatus';

/** Returns whether the shopper is signed in, or undefined while this is still being read from the storage. */
export function useIsSignedIn() {
  const { customerPK } = useSelector(getUserInfo);
  const [isSignedIn, setIsSignedIn] = useState<boolean>();
  // Read the storage again when `customerPK` changes, which means that a shopper has signed in or out.
  useEffect(() => {
    void isShopperSignedIn().then(setIsSignedIn);
  }, [customerPK]);
  return isSignedIn;
}

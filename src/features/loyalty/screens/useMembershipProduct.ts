import { useEffect, useRef } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import {
  getMembershipInfo,
  getMembershipInfoData,
  getMembershipInfoFetched,
  getMembershipInfoFetching,
  membershipInfoInit,
} from '../state/membership';

/** What the membership is and costs. Asked for anew by whatever presents it, and once more if a sign-out ended that. */
export function useMembershipProduct() {
  const dispatch = useDispatch();
  const isFetched = useSelector(getMembershipInfoFetched);
  const isFetching = useSelector(getMembershipInfoFetching);
  const [product] = useSelector(getMembershipInfoData).products ?? [];
  const isMissing = !isFetched && !isFetching;
  const isAsked = useRef(false);
  useEffect(() => {
    if (isAsked.current && !isMissing) return;
    isAsked.current = true;
    dispatch(membershipInfoInit());
    dispatch(getMembershipInfo());
  }, [isMissing, dispatch]);
  return { product, isFetched };
}

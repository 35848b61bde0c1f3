import { Suspense } from 'react';
import { useSelector } from 'react-redux';
import { lazyScreen } from '@/services/lazyScreen';
import { getShouldShowMembershipInfoModal } from '../state/membershipDrawer';

const lazySheet = lazyScreen(async () => ({ default: (await import('./pages')).MembershipSheet }));

/** Stands above all screens: the membership can be presented from anywhere. Its code comes when it first is. */
export function MembershipDrawer() {
  const MembershipSheet = lazySheet.get();
  return (
    <Suspense fallback={null}>
      {useSelector(getShouldShowMembershipInfoModal) && <MembershipSheet />}
    </Suspense>
  );
}

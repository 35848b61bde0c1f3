import { Suspense } from 'react';
import { useSelector } from 'react-redux';
import { createLazyScreen } from '@/services/lazyScreen';
import { isMembershipInfoModalOpen } from '../state/membershipDrawer';

const lazySheet = createLazyScreen(async () => ({ default: (await import('./pages')).MembershipSheet }));

/** Shows the membership's sheet above any screen. Its code is loaded when it first opens. */
export function MembershipDrawer() {
  const MembershipSheet = lazySheet.get();
  return <Suspense fallback={null}>{useSelector(isMembershipInfoModalOpen) && <MembershipSheet />}</Suspense>;
}

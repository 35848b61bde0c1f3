/** The drawer that presents the membership. It can open above any screen. */

import { MEMBERSHIP_INFO_MODAL } from '@/config/actionTypes';
import { createSlice } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';

/** Where the drawer was opened: on a product page ("pdpmembership"), in the basket ("CartMembership") or elsewhere. */
export type MembershipSource = 'membership' | 'pdpmembership' | 'CartMembership';

interface MembershipDrawer {
  show: boolean;
  fromSource: MembershipSource;
}

const HIDDEN_DRAWER: MembershipDrawer = { show: false, fromSource: 'membership' };

export const showMembershipInfoModalReducer = createSlice(HIDDEN_DRAWER, {
  [MEMBERSHIP_INFO_MODAL.SHOW]: (_state, { fromSource }: MembershipDrawer) => ({ show: true, fromSource }),
  [MEMBERSHIP_INFO_MODAL.HIDE]: () => HIDDEN_DRAWER,
});

export const showMembershipInfoModal = (fromSource: MembershipSource = 'membership') => ({
  type: MEMBERSHIP_INFO_MODAL.SHOW,
  payload: { fromSource },
});
export const hideMembershipInfoModal = () => ({ type: MEMBERSHIP_INFO_MODAL.HIDE });

export const getShouldShowMembershipInfoModal = (state: RootState) =>
  state.showMembershipInfoModalReducer.show;
export const getMembershipInfoModalFromSource = (state: RootState) =>
  state.showMembershipInfoModalReducer.fromSource;

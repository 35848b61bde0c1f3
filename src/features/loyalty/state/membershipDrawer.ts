/** The drawer that presents the membership. It can open above any screen. */

import { MEMBERSHIP_INFO_MODAL } from '@/config/actionTypes';
import { createSlice } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';

/** Where the drawer was opened: on a product page ("pdpmembership"), in the basket ("CartMembership") or elsewhere. */
export type MembershipSource = 'membership' | 'pdpmembership' | 'CartMembership';

interface MembershipDrawerState {
  show: boolean;
  fromSource: MembershipSource;
}

const HIDDEN_DRAWER: MembershipDrawerState = { show: false, fromSource: 'membership' };

export const showMembershipInfoModalReducer = createSlice(HIDDEN_DRAWER, {
  [MEMBERSHIP_INFO_MODAL.SHOW]: (_state, { fromSource }: MembershipDrawerState) => ({
    show: true,
    fromSource,
  }),
  [MEMBERSHIP_INFO_MODAL.HIDE]: () => HIDDEN_DRAWER,
});

export const showMembershipInfoModal = (fromSource: MembershipSource = 'membership') => ({
  type: MEMBERSHIP_INFO_MODAL.SHOW,
  payload: { fromSource },
});
export const hideMembershipInfoModal = () => ({ type: MEMBERSHIP_INFO_MODAL.HIDE });

export const isMembershipInfoModalOpen = (state: RootState) => state.showMembershipInfoModalReducer.show;
export const getMembershipInfoModalSource = (state: RootState) =>
  state.showMembershipInfoModalReducer.fromSource;

/** Names under which the web shop uses this code. */
export {
  getMembershipInfoModalSource as getMembershipInfoModalFromSource,
  isMembershipInfoModalOpen as getShouldShowMembershipInfoModal,
};

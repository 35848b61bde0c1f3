import { toApiFailure } from '@/services/http';
import { getStateAfter, type Transition } from '../../../../jest/state';
import { getMembershipProfileData, membershipProfileInit, membershipProfileSuccess } from './membership';
import { hideMembershipInfoModal, showMembershipInfoModal } from './membershipDrawer';
import {
  getShopperSummary,
  resetShopperSummary,
  shopperSummaryFailure,
  shopperSummaryInit,
  shopperSummarySuccess,
} from './shopperSummary';

const member = shopperSummarySuccess({ isLoyal: true });

test.each<Transition>([
  [
    'a member stays a member if loading the summary again fails',
    [member, shopperSummaryInit(), shopperSummaryFailure(toApiFailure(new Error()))],
    getShopperSummary,
    { isLoyal: true },
  ],
  [
    'the membership is removed from the state after a sign-out',
    [member, resetShopperSummary()],
    getShopperSummary,
    {},
  ],
  [
    'the membership profile is kept while it is loaded again',
    [membershipProfileSuccess({ totalSaving: 90 }), membershipProfileInit()],
    getMembershipProfileData,
    { totalSaving: 90 },
  ],
  [
    'closing the membership drawer resets where it was opened',
    [showMembershipInfoModal('CartMembership'), hideMembershipInfoModal()],
    (state) => state.showMembershipInfoModalReducer,
    { show: false, fromSource: 'membership' },
  ],
])('%s', (_, actions, look, expected) => {
  expect(look(getStateAfter(...actions))).toEqual(expected);
});

import { toApiFailure } from '@/services/http';
import { stateAfter, type Transition } from '../../../../jest/state';
import {
  getLandingPageData,
  landingPageFailure,
  landingPageInit,
  landingPageReset,
  landingPageSuccess,
} from './landingPage';
import { getMembershipProfileData, membershipProfileInit, membershipProfileSuccess } from './membership';
import { hideMembershipInfoModal, showMembershipInfoModal } from './membershipDrawer';

const member = landingPageSuccess({ isLoyal: true });

test.each<Transition>([
  [
    'a member stays one while and after the services are asked in vain',
    [member, landingPageInit(), landingPageFailure(toApiFailure(new Error()))],
    getLandingPageData,
    { isLoyal: true },
  ],
  ['a logout ends that', [member, landingPageReset()], getLandingPageData, {}],
  [
    'the subscription stands while it is asked for again',
    [membershipProfileSuccess({ totalSaving: 90 }), membershipProfileInit()],
    getMembershipProfileData,
    { totalSaving: 90 },
  ],
  [
    'a closed drawer forgets which banner opened it',
    [showMembershipInfoModal('CartMembership'), hideMembershipInfoModal()],
    (state) => state.showMembershipInfoModalReducer,
    { show: false, fromSource: 'membership' },
  ],
])('%s', (_, actions, look, expected) => {
  expect(look(stateAfter(...actions))).toEqual(expected);
});

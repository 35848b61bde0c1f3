import { SESSION } from '@/config/actionTypes';
import { openMobileEmailVerify } from '@/features/auth/state/mobileLogin';
import { openEmailVerify } from '@/features/auth/state/registration';
import { headerCartSuccess } from '@/features/basket/state/headerCart';
import { showPersonalisationDrawer } from '@/features/location/state/drawer';
import { showMembershipInfoModal } from '@/features/loyalty/state/membershipDrawer';
import { configRequestSuccess } from '@/services/configuration/configSelectors';
import { toggleSignUp } from '@/services/session/signInOverlay';
import { stateAfter } from '../../../../jest/state';
import { categoryRequestSuccess, setShownUHPModel, showUHPDepartmentModel } from './departments';
import { canOfferCategories, canShowBasketReminder } from './homePopups';

const ready = [
  configRequestSuccess({ enabledUHPDeptDialogue: true }),
  categoryRequestSuccess([{ title: 'Living room' }]),
];

test.each([
  [true, 'an idle shopper', []],
  [true, 'whoever has emptied the basket', [headerCartSuccess({ totalUnitCount: 0 })]],
  [false, 'whoever has something in the basket', [headerCartSuccess({ totalUnitCount: 1 })]],
  [false, 'whoever signs in', [toggleSignUp()]],
  [false, 'whoever types the code', [openMobileEmailVerify()]],
  [false, 'whoever types the e-mail address', [openEmailVerify()]],
  [false, 'whoever chooses a place', [showPersonalisationDrawer('', {})]],
  [false, 'whoever reads about the membership', [showMembershipInfoModal()]],
  [false, 'whoever has had the offer', [setShownUHPModel()]],
  [false, 'whoever has signed out since', [setShownUHPModel(), { type: SESSION.ENDED }]],
  [false, 'a shop that does not want it', [configRequestSuccess({ enabledUHPDeptDialogue: false })]],
  [false, 'a shop without categories', [categoryRequestSuccess([])]],
])('%s: the categories are offered to %s', (isOffered, _, actions) => {
  expect(canOfferCategories(stateAfter(...ready, ...actions))).toBe(isOffered);
});

const reminder = (isPopUpEnabled: boolean) =>
  configRequestSuccess({
    abandonCartPopUp: { isPopUpEnabled, popUpTimer: 0, sellingOutAlert: false, basketOfferAlert: false },
  });

test.each([
  [true, 'an idle shopper', []],
  [false, 'whoever signs in', [toggleSignUp()]],
  [false, 'whoever looks at the categories', [showUHPDepartmentModel()]],
  [false, 'a shopper of a shop that does not want it', [reminder(false)]],
])('%s: %s may be reminded of the basket', (mayBe, _, actions) => {
  expect(canShowBasketReminder(stateAfter(reminder(true), ...actions))).toBe(mayBe);
});

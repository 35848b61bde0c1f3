import { SESSION } from '@/config/actionTypes';
import { openCodeStep } from '@/features/auth/state/mobileLogin';
import { openEmailStep } from '@/features/auth/state/registration';
import { headerCartSuccess } from '@/features/basket/state/headerCart';
import { showLocationDrawer } from '@/features/location/state/drawer';
import { showMembershipInfoModal } from '@/features/loyalty/state/membershipDrawer';
import { configRequestSuccess } from '@/services/configuration/configSelectors';
import { toggleSignUp } from '@/services/session/signInOverlay';
import { getStateAfter } from '../../../../jest/state';
import { markCategorySheetShown, showCategorySheet, storeCategories } from './departments';
import { canOpenCategorySheet, canShowBasketReminder } from './homePopups';

const readyToOffer = [
  configRequestSuccess({ enabledUHPDeptDialogue: true }),
  storeCategories([{ title: 'Living room' }]),
];

test.each([
  [true, 'an idle shopper', []],
  [true, 'a shopper with an empty basket', [headerCartSuccess({ totalUnitCount: 0 })]],
  [false, 'a shopper with products in the basket', [headerCartSuccess({ totalUnitCount: 1 })]],
  [false, 'a shopper who is signing in', [toggleSignUp()]],
  [false, 'a shopper who is entering their login code', [openCodeStep()]],
  [false, 'a shopper who is entering their email address', [openEmailStep()]],
  [false, 'a shopper who is choosing a delivery location', [showLocationDrawer('', {})]],
  [false, 'a shopper who is reading about the membership', [showMembershipInfoModal()]],
  [false, 'a shopper who has already seen the sheet', [markCategorySheetShown()]],
  [
    false,
    'a shopper who has seen the sheet and then signed out',
    [markCategorySheetShown(), { type: SESSION.ENDED }],
  ],
  [false, 'a shop with the sheet turned off', [configRequestSuccess({ enabledUHPDeptDialogue: false })]],
  [false, 'a shop without categories', [storeCategories([])]],
])('canOpenCategorySheet returns %s for %s', (isOffered, _, actions) => {
  expect(canOpenCategorySheet(getStateAfter(...readyToOffer, ...actions))).toBe(isOffered);
});

const createReminderConfig = (isPopUpEnabled: boolean) =>
  configRequestSuccess({
    abandonCartPopUp: { isPopUpEnabled, popUpTimer: 0, sellingOutAlert: false, basketOfferAlert: false },
  });

test.each([
  [true, 'an idle shopper', []],
  [false, 'a shopper who is signing in', [toggleSignUp()]],
  [false, 'a shopper who is looking at the category sheet', [showCategorySheet()]],
  [false, 'a shop with the reminder turned off', [createReminderConfig(false)]],
])('canShowBasketReminder returns %s for %s', (isAllowed, _, actions) => {
  expect(canShowBasketReminder(getStateAfter(createReminderConfig(true), ...actions))).toBe(isAllowed);
});

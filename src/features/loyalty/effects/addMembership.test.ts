import { SESSION } from '@/config/actionTypes';
import { resetAddToBasketState } from '@/features/basket/state/addToBasket';
import { getCartEntries } from '@/features/basket/state/cart';
import { isMembershipToastShown } from '@/features/basket/state/page';
import { getUserSegments } from '@/features/location/state/userSegments';
import { AlertManager } from '@/services/alerts/alertManager';
import type { RootState } from '@/shell/store/reducers';
import {
  getReceivedRequests,
  resetAppAndSandbox,
  setStoredValues,
  simulateFault,
  startApp,
} from '../../../../jest/app';
import { changeQuantityBy } from '../../../../sandbox/business/basket';
import { addCart } from '../../../../sandbox/sandboxData';
import { addMembership } from '../state/membership';
import { showMembershipInfoModal } from '../state/membershipDrawer';

const MEMBERSHIP = '190001';
const getAddRequests = () => getReceivedRequests('/entries?');
const isInBasket = (state: RootState) =>
  getCartEntries(state).some((entry) => !entry.isCombo && entry.isSubscriptionItem);

/** Starts the app for a guest whose basket contains a product that is cheaper for members. */
function startWithBasket() {
  const cart = addCart('auralis');
  changeQuantityBy(cart, '190051', 1);
  setStoredValues({ _kvnub: cart.guid });
  return { cart, ...startApp() };
}

beforeEach(resetAppAndSandbox);

test("two quick taps add only one membership to the basket, and the guest gets members' prices", async () => {
  const { store, cart, until } = startWithBasket();
  store.dispatch(showMembershipInfoModal('CartMembership'));
  store.dispatch(addMembership('drawer'));
  store.dispatch(addMembership('drawer'));
  await until((state) => isInBasket(state) && getUserSegments(state).includes('MEMBERSHIP'));
  expect(isMembershipToastShown(store.getState())).toBe(true);
  expect(store.getState().showMembershipInfoModalReducer.show).toBe(false);
  expect(await getAddRequests()).toHaveLength(1);
  expect(cart.entries.filter(({ code }) => code === MEMBERSHIP)).toEqual([{ code: MEMBERSHIP, quantity: 1 }]);
});

test('if another phone has already added the membership, it is shown and not added again', async () => {
  const { store, cart, until } = startWithBasket();
  changeQuantityBy(cart, MEMBERSHIP, 1);
  store.dispatch(addMembership('banner'));
  await until(isInBasket);
  expect(cart.entries).toHaveLength(2);
  expect(store.getState().addBasketReducer).toMatchObject({ fetching: false, error: null });
});

test('if the shopper signs in during the first attempt, the membership can be added afterwards', async () => {
  await simulateFault({ match: 'products/subscriptions', times: 1, delayMs: 50 });
  const { store, until } = startWithBasket();
  store.dispatch(addMembership('banner'));
  await until(({ addBasketReducer }) => addBasketReducer.fetching);
  store.dispatch({ type: SESSION.STARTED });
  store.dispatch(addMembership('banner'));
  await until(isInBasket);
});

test('after an error, the membership can be added with another tap', async () => {
  await simulateFault({ match: 'products/subscriptions', times: 1, status: 500 });
  const { store, until } = startWithBasket();
  store.dispatch(addMembership('banner'));
  await until(({ addBasketReducer }) => addBasketReducer.error);
  expect(await getAddRequests()).toEqual([]);
  store.dispatch(addMembership('banner'));
  await until(isInBasket);
});

test.each([
  ["doesn't appear while the drawer shows the error itself", false],
  ['appears if the shopper has closed the drawer', true],
])('an error toast %s', async (_, hasLeft) => {
  AlertManager.hide();
  await simulateFault({ match: '/entries?', status: 500 });
  const { store, until, restored } = startWithBasket();
  await restored;
  store.dispatch(showMembershipInfoModal('pdpmembership'));
  store.dispatch(addMembership('drawer'));
  if (hasLeft) store.dispatch(resetAddToBasketState());
  await until(({ addBasketReducer }) => addBasketReducer.error);
  expect(AlertManager.getAlertState().stripVisible).toBe(hasLeft);
});

import { SESSION } from '@/config/actionTypes';
import { addToBasketInitState } from '@/features/basket/state/addToBasket';
import { getCartEntries } from '@/features/basket/state/cart';
import { getBasketMembershipToastStatus } from '@/features/basket/state/page';
import { getGeoUserSegmentData } from '@/features/location/state/userSegments';
import { AlertManager } from '@/services/alerts/alertManager';
import type { RootState } from '@/shell/store/reducers';
import { fault, freshStart, received, remember, startApp } from '../../../../jest/app';
import { change } from '../../../../sandbox/business/basket';
import { makeCart } from '../../../../sandbox/world';
import { addMembership } from '../state/membership';
import { showMembershipInfoModal } from '../state/membershipDrawer';

const MEMBERSHIP = '190001';
const adds = () => received('/entries?');
const isInBasket = (state: RootState) =>
  getCartEntries(state).some((entry) => !entry.isCombo && entry.isSubscriptionItem);

/** A guest with something in the basket that costs members less. */
function shop() {
  const cart = makeCart('auralis');
  change(cart, '190051', 1);
  remember({ _kvnub: cart.guid });
  return { cart, ...startApp() };
}

beforeEach(freshStart);

test('two quick taps put one membership into the basket, which makes the guest a member', async () => {
  const { store, cart, until } = shop();
  store.dispatch(showMembershipInfoModal('CartMembership'));
  store.dispatch(addMembership('drawer'));
  store.dispatch(addMembership('drawer'));
  await until((state) => isInBasket(state) && getGeoUserSegmentData(state).includes('MEMBERSHIP'));
  expect(getBasketMembershipToastStatus(store.getState())).toBe(true);
  expect(store.getState().showMembershipInfoModalReducer.show).toBe(false);
  expect(await adds()).toHaveLength(1);
  expect(cart.entries.filter(({ code }) => code === MEMBERSHIP)).toEqual([{ code: MEMBERSHIP, quantity: 1 }]);
});

test('one that another phone has put there already comes into view, and no second one goes in', async () => {
  const { store, cart, until } = shop();
  change(cart, MEMBERSHIP, 1);
  store.dispatch(addMembership('banner'));
  await until(isInBasket);
  expect(cart.entries).toHaveLength(2);
  expect(store.getState().addBasketReducer).toMatchObject({ fetching: false, error: null });
});

test('whoever signs in while its price is asked for can still put it into the basket', async () => {
  await fault({ match: 'products/subscriptions', times: 1, delayMs: 50 });
  const { store, until } = shop();
  store.dispatch(addMembership('banner'));
  await until(({ addBasketReducer }) => addBasketReducer.fetching);
  store.dispatch({ type: SESSION.STARTED });
  store.dispatch(addMembership('banner'));
  await until(isInBasket);
});

test('after a failure the same button works again', async () => {
  await fault({ match: 'products/subscriptions', times: 1, status: 500 });
  const { store, until } = shop();
  store.dispatch(addMembership('banner'));
  await until(({ addBasketReducer }) => addBasketReducer.error);
  expect(await adds()).toEqual([]);
  store.dispatch(addMembership('banner'));
  await until(isInBasket);
});

test.each([
  ['stands before the button that says it', false],
  ['has left the button', true],
])('a failure is told by a toast only where the shopper %s', async (_, hasLeft) => {
  AlertManager.hide();
  await fault({ match: '/entries?', status: 500 });
  const { store, until, restored } = shop();
  await restored;
  store.dispatch(showMembershipInfoModal('pdpmembership'));
  store.dispatch(addMembership('drawer'));
  if (hasLeft) store.dispatch(addToBasketInitState());
  await until(({ addBasketReducer }) => addBasketReducer.error);
  expect(AlertManager.getAlertState().stripVisible).toBe(hasLeft);
});

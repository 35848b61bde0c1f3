import { useRoute } from '@react-navigation/native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { wasBasketReminderShown } from '@/features/basket/state/page';
import { getBasketSummaryResponse } from '@/features/content/state/homeWidgets';
import { configRequestSuccess } from '@/services/configuration/configSelectors';
import { navigate, navigationRef } from '@/services/navigation/navigation';
import { OverlayHost } from '@/ui/views/Overlay';
import {
  getReceivedRequests,
  resetAppAndSandbox,
  setStoredValues,
  simulateFault,
} from '../../../../jest/app';
import { openRoute } from '../../../../jest/route';
import { BasketReminder } from './BasketReminder';

beforeEach(resetAppAndSandbox);

const SUMMARY = 'uberHomeCart';
const TITLE = 'Your basket is waiting!';

async function openHome() {
  const app = await openRoute('UberHome', {}, () => (
    <OverlayHost>{useRoute().name === 'UberHome' && <BasketReminder />}</OverlayHost>
  ));
  const abandonCartPopUp = {
    isPopUpEnabled: true,
    popUpTimer: 1,
    sellingOutAlert: false,
    basketOfferAlert: false,
  };
  act(() => {
    app.store.dispatch(configRequestSuccess({ abandonCartPopUp }));
  });
  return app;
}

test('the reminder of the basket appears once, and its button opens the basket', async () => {
  setStoredValues({ _kvnub: 'left' });
  const body = { totalUnitCount: 3, product: { name: 'Scarf' }, totalPrice: { value: 1299 } };
  await simulateFault({ match: SUMMARY, times: 2, status: 200, body });
  await openHome();
  await screen.findByText(TITLE);
  for (const text of ['Scarf', '+2 more item(s)', '₹ 1299']) screen.getByText(text);
  fireEvent.press(screen.getByRole('button', { name: 'GO TO BASKET' }));
  expect(navigationRef.getCurrentRoute()).toMatchObject({ name: 'Cart' });
  await waitFor(() => expect(screen.queryByText(TITLE)).toBeNull());
  act(() => navigate());
  await waitFor(async () => expect(await getReceivedRequests(SUMMARY)).toHaveLength(2));
  expect(screen.queryByText(TITLE)).toBeNull();
});

test.each([
  ['an empty basket', { status: 200, body: { totalUnitCount: 0 } }],
  ["a basket that can't be loaded", { status: 500 }],
])('no reminder appears for %s, but it can still appear later', async (_, response) => {
  setStoredValues({ _kvnub: 'left' });
  await simulateFault({ match: SUMMARY, ...response });
  const { store } = await openHome();
  await waitFor(() => {
    const { fetched, error } = getBasketSummaryResponse(store.getState());
    expect(fetched || error).toBeTruthy();
  });
  expect(screen.queryByText(TITLE)).toBeNull();
  expect(wasBasketReminderShown(store.getState())).toBe(false);
});

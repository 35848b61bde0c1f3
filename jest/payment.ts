/** Takes a shopper to the payment step of the checkout, without rendering a screen. */
import { BUILD_CONCEPT } from 'build:concept';
import { goToPaymentStep } from '@/features/checkout/state/billingRequest';
import { arePaymentSectionsShown, loadCheckoutPage } from '@/features/checkout/state/page';
import { areShippingDetailsFetched } from '@/features/checkout/state/shipping';
import { Loader } from '@/services/alerts/loader';
import { configDataRequest, getConfigResponse } from '@/services/configuration/configSelectors';
import { wait } from '@/services/wait';
import type { Cart } from '../sandbox/sandboxData';
import type { startApp } from './app';

/** Waits until the loading overlay has gone. */
export const waitUntilLoaded = async () => {
  while (Loader.getLoadingState()) await wait(5);
};

/** Goes through the steps of the checkout up to the payment methods. */
export async function goToPayment({ store, restored, until }: ReturnType<typeof startApp>, { owner }: Cart) {
  await restored;
  store.dispatch(configDataRequest({ concept: BUILD_CONCEPT }));
  await until((state) => getConfigResponse(state).data.quickCheckoutPage);
  // Stands in for the response with the shopper's profile, which isn't requested here.
  store.dispatch({ type: 'USER_REQUEST_FULFILLED', payload: { uid: owner?.uid, customerPK: '1' } });
  store.dispatch(loadCheckoutPage());
  await until(areShippingDetailsFetched);
  store.dispatch(goToPaymentStep());
  await until(arePaymentSectionsShown);
  await waitUntilLoaded();
}

import { watchAddCheckoutAddress, watchAddNewAddress, watchSelectDeliveryAddress } from './effects/addresses';
import { watchGoToPaymentStep } from './effects/billingDetails';
import { watchCheckPincodeServiceability } from './effects/deliveryLocation';
import { watchQuickCheckoutChangeDeliveryModeRequest } from './effects/deliveryMode';
import { watchGetDeliverySlotsRequest, watchRetryDeliverySlots } from './effects/deliverySlots';
import { watchLoadCheckoutPage, watchStartNewCheckout } from './effects/pageLoad';
import { watchResetCheckoutPageState } from './effects/resetAfterOrder';

export const watchers = [
  watchStartNewCheckout,
  watchLoadCheckoutPage,
  watchCheckPincodeServiceability,
  watchSelectDeliveryAddress,
  watchAddCheckoutAddress,
  watchAddNewAddress,
  watchGetDeliverySlotsRequest,
  watchRetryDeliverySlots,
  watchQuickCheckoutChangeDeliveryModeRequest,
  watchGoToPaymentStep,
  watchResetCheckoutPageState,
];

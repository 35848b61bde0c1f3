import {
  watchAddNewAddress,
  watchQuickCheckoutAddNewAddressRequest,
  watchQuickSelectAddressRequest,
} from './effects/addresses';
import { watchGetBillingDetailsRequest } from './effects/billingDetails';
import { watchCheckoutPinCodeServiceabilityRequest } from './effects/deliveryLocation';
import { watchQuickCheckoutChangeDeliveryModeRequest } from './effects/deliveryMode';
import { watchGetDeliverySlotsRequest, watchRetryDeliverySlots } from './effects/deliverySlots';
import { onAfterQuickCheckoutPageLoadSaga, onBeforeQuickCheckoutPageLoadSaga } from './effects/pageLoad';
import { watchResetCheckoutPageState } from './effects/resetAfterOrder';

export const watchers = [
  onBeforeQuickCheckoutPageLoadSaga,
  onAfterQuickCheckoutPageLoadSaga,
  watchCheckoutPinCodeServiceabilityRequest,
  watchQuickSelectAddressRequest,
  watchQuickCheckoutAddNewAddressRequest,
  watchAddNewAddress,
  watchGetDeliverySlotsRequest,
  watchRetryDeliverySlots,
  watchQuickCheckoutChangeDeliveryModeRequest,
  watchGetBillingDetailsRequest,
  watchResetCheckoutPageState,
];

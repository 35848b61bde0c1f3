import {
  watchAddNewAddress,
  watchQuickCheckoutAddNewAddressRequest,
  watchQuickSelectAddressRequest,
} from './effects/addresses';
import { watchGetBillingDetailsRequest } from './effects/billingDetails';
import { watchQuickCheckoutChangeDeliveryModeRequest } from './effects/deliveryMode';
import { onAfterQuickCheckoutPageLoadSaga, onBeforeQuickCheckoutPageLoadSaga } from './effects/pageLoad';
import { watchCheckoutPinCodeServiceabilityRequest } from './effects/place';
import { watchResetCheckoutPageState } from './effects/reset';
import { watchAskDeliverySlotsAgain, watchGetDeliverySlotsRequest } from './effects/slots';

export const watchers = [
  onBeforeQuickCheckoutPageLoadSaga,
  onAfterQuickCheckoutPageLoadSaga,
  watchCheckoutPinCodeServiceabilityRequest,
  watchQuickSelectAddressRequest,
  watchQuickCheckoutAddNewAddressRequest,
  watchAddNewAddress,
  watchGetDeliverySlotsRequest,
  watchAskDeliverySlotsAgain,
  watchQuickCheckoutChangeDeliveryModeRequest,
  watchGetBillingDetailsRequest,
  watchResetCheckoutPageState,
];

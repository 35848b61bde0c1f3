import { watchQuickCheckoutAddNewAddressRequest, watchQuickSelectAddressRequest } from './effects/addresses';
import { watchGetBillingDetailsRequest } from './effects/billingDetails';
import { watchQuickCheckoutChangeDeliveryModeRequest } from './effects/deliveryMode';
import { onAfterQuickCheckoutPageLoadSaga } from './effects/pageLoad';
import { watchCheckoutPinCodeServiceabilityRequest } from './effects/place';
import { watchResetCheckoutPageState } from './effects/reset';

export const watchers = [
  onAfterQuickCheckoutPageLoadSaga,
  watchCheckoutPinCodeServiceabilityRequest,
  watchQuickSelectAddressRequest,
  watchQuickCheckoutAddNewAddressRequest,
  watchQuickCheckoutChangeDeliveryModeRequest,
  watchGetBillingDetailsRequest,
  watchResetCheckoutPageState,
];

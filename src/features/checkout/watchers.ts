import { watchQuickCheckoutAddNewAddressRequest, watchQuickSelectAddressRequest } from './effects/addresses';
import { watchQuickCheckoutChangeDeliveryModeRequest } from './effects/deliveryMode';
import { watchCheckoutPinCodeServiceabilityRequest } from './effects/place';
import { watchResetCheckoutPageState } from './effects/reset';

export const watchers = [
  watchCheckoutPinCodeServiceabilityRequest,
  watchQuickSelectAddressRequest,
  watchQuickCheckoutAddNewAddressRequest,
  watchQuickCheckoutChangeDeliveryModeRequest,
  watchResetCheckoutPageState,
];

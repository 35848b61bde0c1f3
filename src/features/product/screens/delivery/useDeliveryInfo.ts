import { useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { getPinDetailsReducerData } from '@/features/location/state/pinDetails';
import { formatCurrency } from '@/services/amounts';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { getPricePromotion } from '../../state/offers';
import { productPageResponse } from '../../state/productPage';
import { shippingLabels } from '../../state/shippingLabels';
import { getReturnPolicy } from './returnPolicy';

/** Returns the information that both delivery sections show: `Shipping`, and `NqShipping` in Nesterra. */
export function useDeliveryInfo() {
  const { data: product } = useSelector(productPageResponse);
  const { data: price, fetched: isPriceLoaded } = useSelector(getPricePromotion);
  const { emiData } = price;
  const { exchangeEnabled } = useSelector(getPinDetailsReducerData).data;
  const { support } = useSelector(getReactConfigStateSelector);
  const { payEasyInstallmentsOrders, moreSelectBanks } = shippingLabels;
  // Gift cards can't be exchanged anywhere.
  const canExchangeAtPincode = product.isGiftCard ? false : exchangeEnabled;
  // The backend's name is misleading: the flag means that the product can arrive on the day of the order.
  const { afterBusinessClose: hasSameDayDelivery } = product.samedayDeliveryData ?? {};
  return {
    product,
    returnPolicy: getReturnPolicy(product, BUILD_CONCEPT, canExchangeAtPincode),
    returnPolicyLink: support?.returnPolicy?.link,
    /** Text about paying in instalments. It is undefined or false if that isn't possible. */
    installmentText:
      emiData?.emiServiceEnable &&
      `${payEasyInstallmentsOrders} ₹ ${formatCurrency(emiData.emiThreshold ?? 0)} ${moreSelectBanks}`,
    isPriceLoaded,
    isClickCollectEligible: product.isClickCollectEligible,
    hasSameDayDelivery,
  };
}

import { useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { getPinDetailsResponse } from '@/features/location/state/pinDetails';
import { formatCurrency } from '@/services/amounts';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { getPricePromotionResponse } from '../../state/offers';
import { getProductPageResponse } from '../../state/productPage';
import { shippingLabels } from '../../state/shippingLabels';
import { getReturnPolicy } from './returnPolicy';

/** Returns the information that both delivery sections show: `Shipping`, and `NesterraShipping` in Nesterra. */
export function useDeliveryInfo() {
  const { data: product } = useSelector(getProductPageResponse);
  const { data: price, fetched: isPriceLoaded } = useSelector(getPricePromotionResponse);
  const { emiData } = price;
  const { exchangeEnabled } = useSelector(getPinDetailsResponse).data;
  const { support } = useSelector(getConfiguration);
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

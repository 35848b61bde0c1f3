import { useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { getPinDetailsReducerData } from '@/features/location/state/pinDetails';
import { formatCurrency } from '@/services/amounts';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { getPricePromotion } from '../../state/offers';
import { productPageResponse } from '../../state/productPage';
import { shippingLabels } from '../../state/shippingLabels';
import { returnLine } from './returnLine';

/** What both delivery sections tell, each in its own form. */
export function useDelivery() {
  const { data: product } = useSelector(productPageResponse);
  const { emiData } = useSelector(getPricePromotion).data;
  const { exchangeEnabled } = useSelector(getPinDetailsReducerData).data;
  const { support } = useSelector(getReactConfigStateSelector);
  const { payEasyInstallmentsOrders, moreSelectBanks } = shippingLabels;
  return {
    product,
    returns: returnLine(product, BUILD_CONCEPT, product.isGiftCard ? false : exchangeEnabled),
    returnPolicyLink: support?.returnPolicy?.link,
    /** Nothing where the product can't be paid month by month. */
    installments:
      emiData?.emiServiceEnable &&
      `${payEasyInstallmentsOrders} ₹ ${formatCurrency(emiData.emiThreshold ?? 0)} ${moreSelectBanks}`,
    isClickCollectEligible: product.isClickCollectEligible,
    isSameDay: product.samedayDeliveryData?.afterBusinessClose,
  };
}

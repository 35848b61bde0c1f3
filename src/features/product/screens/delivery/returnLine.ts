import { NO_EXCHANGE_FOR_PINCODE } from '@/config/appConstants';
import type { ConceptKey } from '@/config/settings';
import {
  checkExchangeAllowedStatus,
  getExchangeReturnIcon,
  getExchangeReturnPolicyText,
} from '@/features/catalogue/state/commerceRecords';
import type { ProductData } from '../../state/productData';

type Policy = Pick<
  ProductData,
  'isExchangeAllowed' | 'allowExchangeDay' | 'allowReturnDay' | 'returnableProduct' | 'exchangeEnabled'
>;

/** What may go back, and what may be swapped where the shopper lives. `atPincode`: undefined where nobody has said. */
export function returnLine(product: Policy, concept: ConceptKey, atPincode?: boolean) {
  const { isExchangeAllowed = false, returnableProduct = false, exchangeEnabled = false } = product;
  const isExchangeAllowedFlag = checkExchangeAllowedStatus(isExchangeAllowed, atPincode ?? exchangeEnabled);
  return {
    text: getExchangeReturnPolicyText({
      isExchangeAllowedFlag,
      exchangeWindow: product.allowExchangeDay,
      isReturnable: returnableProduct,
      returnWindow: product.allowReturnDay,
      concept,
    }),
    note: isExchangeAllowedFlag || returnableProduct ? '(conditions apply)' : '',
    icon: getExchangeReturnIcon(isExchangeAllowedFlag, returnableProduct),
    refusal: isExchangeAllowed && atPincode === false ? NO_EXCHANGE_FOR_PINCODE : '',
  };
}

import { NO_EXCHANGE_FOR_PINCODE } from '@/config/appConstants';
import type { ConceptKey } from '@/config/settings';
import {
  getExchangeReturnIcon,
  getExchangeReturnPolicyText,
  isExchangePossible,
} from '@/features/catalogue/state/commerceRecords';
import type { ProductData } from '../../state/productData';

type ReturnConditions = Pick<
  ProductData,
  'isExchangeAllowed' | 'allowExchangeDay' | 'allowReturnDay' | 'returnableProduct' | 'exchangeEnabled'
>;

/**
 * Returns the texts and the icon that explain whether the product can be exchanged or returned. `canExchangeAtPincode`
 * is undefined until the backend has checked the shopper's pincode.
 */
export function getReturnPolicy(
  product: ReturnConditions,
  concept: ConceptKey,
  canExchangeAtPincode?: boolean,
) {
  const {
    isExchangeAllowed: isExchangeable = false,
    returnableProduct: isReturnable = false,
    exchangeEnabled: canExchangeByDefault = false,
  } = product;
  const canExchange = isExchangePossible(isExchangeable, canExchangeAtPincode ?? canExchangeByDefault);
  return {
    text: getExchangeReturnPolicyText({
      isExchangeAllowedFlag: canExchange,
      exchangeWindow: product.allowExchangeDay,
      isReturnable,
      returnWindow: product.allowReturnDay,
      concept,
    }),
    note: canExchange || isReturnable ? '(conditions apply)' : '',
    icon: getExchangeReturnIcon(canExchange, isReturnable),
    warning: isExchangeable && canExchangeAtPincode === false ? NO_EXCHANGE_FOR_PINCODE : '',
  };
}

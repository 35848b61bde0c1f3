/** Adds products of the look to the cart, and finds the error message if a product couldn't be added. */
import type { Store } from 'redux';
import { addToBasket, getAddToBasketState, setTappedAddButton } from '@/features/basket/state/addToBasket';
import type { UnbxdProduct } from '@/features/search/state/listing';
import { getErrorType } from '@/services/http';
import { reportAnalyticsEvent } from '@/services/reports';
import { reportAddToCart } from '@/services/reports/shoppingEvents';
import { getUserInfo } from '@/services/session/user';
import type { FetchState } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import { productLabels } from '../../state/productLabels';
import type { QuickSize } from '../../state/quickAdd';
import { createAddToBasketRequest } from '../buying/createAddToBasketRequest';
import { formatReportedDiscount } from '../productReports';

function reportLookProductAdded(state: RootState, product: UnbxdProduct, size: QuickSize) {
  const { name, productCode, manufacturerName, color, price = 0, wasPrice, employeePrice } = product;
  const { key: sizeName, inStock: stockLevel = 0 } = size;
  const paysEmployeePrice = getUserInfo(state).isEmployee && employeePrice && employeePrice < price;
  const paidPrice = paysEmployeePrice ? employeePrice : price;
  const item = {
    item_name: name ?? '',
    item_id: productCode,
    price: paidPrice,
    item_brand: manufacturerName ?? '',
    item_variant: color?.[0] ?? 'NA',
    quantity: 1,
    dimension9: productCode,
    dimension12: 'Product',
    dimension16: sizeName || 'Not applicable',
    dimension17: stockLevel > 0 ? 'In Stock' : 'Out Of Stock',
    dimension18: color?.[0] ?? 'NA',
    dimension19: formatReportedDiscount({ price: { value: paidPrice }, basePrice: { value: wasPrice } }),
  };
  void reportAddToCart(item, paidPrice);
  void reportAnalyticsEvent(
    {
      eventName: 'select_item',
      eventCategory: 'Recommendations',
      eventAction: 'STL item added to basket',
    },
    'stlAddToCartClick',
  );
}

/** Names of the button that the shopper has tapped: in the request, and in the store while the request is running. */
const BUTTON_NAMES = {
  belowProduct: { inRequest: 'plp', inStore: 'product-form' },
  inSizeSheet: { inRequest: 'from-stl', inStore: 'from-stl' },
} as const;

interface ChosenLookProduct {
  product: UnbxdProduct;
  size?: QuickSize;
  tappedButton: keyof typeof BUTTON_NAMES;
  imageUrl?: string;
}

/** Adds the product in the given size to the cart, and reports it to analytics. */
export function addLookProduct(
  { dispatch, getState }: Store<RootState>,
  { product, size = {}, tappedButton, imageUrl }: ChosenLookProduct,
) {
  const { productCode: objectID = '', name = '', price = 0 } = product;
  const buttonName = BUTTON_NAMES[tappedButton];
  const details = {
    objectID,
    id: objectID,
    name,
    qty: 1,
    from: buttonName.inRequest,
    colorVariantCode: objectID,
    currentPrice: price,
    imageUrl,
  };
  dispatch(setTappedAddButton({ objectID, from: buttonName.inStore }));
  dispatch(addToBasket(createAddToBasketRequest(getState(), size.code || objectID, details)));
  reportLookProductAdded(getState(), product, size);
}

export const ADD_TO_CART_ERROR_MESSAGES: Readonly<Record<string, string>> = {
  CommerceCartModificationError: productLabels.maxAllowedLimit,
  InsufficientStockError: 'Out of stock',
};

export const getAddToCartErrorMessage = (error: FetchState<unknown>['error']) =>
  (error && ADD_TO_CART_ERROR_MESSAGES[getErrorType(error)]) ||
  'Something went wrong! Please try again later';

/** Returns an error message if the last product that the shopper tried to add was this one, and the request failed. */
export function getLookProductErrorMessage(state: RootState, objectID: string) {
  const { init, fetched, error, data } = getAddToBasketState(state);
  const isLastAttempt = fetched && init.objectID === objectID;
  const isInCart = !error && data.statusCode === 'success';
  return isLastAttempt && !isInCart ? getAddToCartErrorMessage(error) : '';
}

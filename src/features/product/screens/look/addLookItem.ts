/** Adds products of the look to the cart, and finds the error message if a product couldn't be added. */
import type { Store } from 'redux';
import { addbasketResponse, addToBasket, addToBasketInit } from '@/features/basket/state/addToBasket';
import type { UnbxdProduct } from '@/features/search/state/listing';
import { getErrorType } from '@/services/http';
import { newGaEventTracker } from '@/services/reports';
import { addToCartClick } from '@/services/reports/shoppingEvents';
import { getUserInfo } from '@/services/session/user';
import type { FetchState } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import { productLabels } from '../../state/productLabels';
import type { QuickSize } from '../../state/quickAdd';
import { createAddToBasketRequest } from '../buying/createAddToBasketRequest';
import { formatDiscount } from '../productReports';

function reportLookItemAdded(state: RootState, product: UnbxdProduct, size: QuickSize) {
  const { name, productCode, manufacturerName, color, price = 0, wasPrice, employeePrice } = product;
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
    dimension16: size.key || 'Not applicable',
    dimension17: (size.inStock ?? 0) > 0 ? 'In Stock' : 'Out Of Stock',
    dimension18: color?.[0] ?? 'NA',
    dimension19: formatDiscount({ price: { value: paidPrice }, basePrice: { value: wasPrice } }),
  };
  void addToCartClick(item, paidPrice);
  void newGaEventTracker(
    {
      eventName: 'select_item',
      eventCategory: 'Recommendations',
      eventAction: 'STL item added to basket',
    },
    'stlAddToCartClick',
  );
}

interface LookItem {
  product: UnbxdProduct;
  size?: QuickSize;
  /** The tapped button: "plp" is below the product's tile, "from-stl" is in the sheet that asks for the size. */
  from: 'plp' | 'from-stl';
  /** Image on the product's tile. */
  imageUrl?: string;
}

/** Adds the product in the given size to the cart, and reports it to analytics. */
export function addLookItem(
  { dispatch, getState }: Store<RootState>,
  { product, size = {}, from, imageUrl }: LookItem,
) {
  const { productCode: objectID = '', name = '', price = 0 } = product;
  const details = {
    objectID,
    id: objectID,
    name,
    qty: 1,
    from,
    colorVariantCode: objectID,
    currentPrice: price,
    imageUrl,
  };
  // The button below the tile is called "plp" in the request, but "product-form" in the store.
  dispatch(addToBasketInit({ objectID, from: from === 'plp' ? 'product-form' : from }));
  dispatch(addToBasket(createAddToBasketRequest(getState(), size.code || objectID, details)));
  reportLookItemAdded(getState(), product, size);
}

export const ADD_ERROR_MESSAGES: Readonly<Record<string, string>> = {
  CommerceCartModificationError: productLabels.maxAllowedLimit,
  InsufficientStockError: 'Out of stock',
};

export const getAddErrorMessage = (error: FetchState<unknown>['error']) =>
  (error && ADD_ERROR_MESSAGES[getErrorType(error)]) || 'Something went wrong! Please try again later';

/**
 * Returns the error message if the shopper's last attempt to add a product was for this product and has failed.
 * Otherwise returns an empty text.
 */
export function getLookItemError(state: RootState, objectID: string) {
  const { init, fetched, error, data } = addbasketResponse(state);
  const isLastAdded = fetched && init.objectID === objectID;
  const isInCart = !error && data.statusCode === 'success';
  return isLastAdded && !isInCart ? getAddErrorMessage(error) : '';
}

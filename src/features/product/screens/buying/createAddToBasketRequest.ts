import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import type { AddToBasketPayload } from '@/features/basket/state/addToBasket';
import { getUserInfo } from '@/services/session/user';
import type { RootState } from '@/shell/store/reducers';
import { getProductForm } from '../../state/productForm';
import { getProductPageResponse } from '../../state/productPage';

type ProductDetails = Required<Pick<AddToBasketPayload, 'colorVariantCode' | 'currentPrice'>> &
  Partial<AddToBasketPayload>;

/**
 * Creates the request that adds a product to the cart. All buttons of the product page use it. `code` is the code of
 * the size, or of the colour if there are no sizes. The fields in `details` replace the default values.
 */
export function createAddToBasketRequest(
  state: RootState,
  code: string,
  details: ProductDetails,
): AddToBasketPayload {
  const { data: product } = getProductPageResponse(state);
  const { country, lang } = runtimePageProps;
  return {
    country,
    lang,
    concept: BUILD_CONCEPT,
    user: getUserInfo(state).uid || 'anonymous',
    name: product.name ?? '',
    id: code,
    code,
    qty: getProductForm(state).qty,
    from: 'pdp-main',
    productCode: product.baseProduct ?? '',
    imageUrl: product.galleryImages?.[0]?.kvnProduct?.url,
    ...details,
  };
}

import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import type { AddToBasketPayload } from '@/features/basket/state/addToBasket';
import { getUserInfo } from '@/services/session/user';
import type { RootState } from '@/shell/store/reducers';
import { productFormResponse } from '../../state/productForm';
import { productPageResponse } from '../../state/productPage';

type Chosen = Required<Pick<AddToBasketPayload, 'colorVariantCode' | 'currentPrice'>> &
  Partial<AddToBasketPayload>;

/** What every button of the product page asks the basket for. `code`: of the size, else of the colour. */
export function addRequest(state: RootState, code: string, chosen: Chosen): AddToBasketPayload {
  const { data: product } = productPageResponse(state);
  const { country, lang } = runtimePageProps;
  return {
    country,
    lang,
    concept: BUILD_CONCEPT,
    user: getUserInfo(state).uid || 'anonymous',
    name: product.name ?? '',
    id: code,
    code,
    qty: productFormResponse(state).qty,
    from: 'pdp-main',
    productCode: product.baseProduct ?? '',
    imageUrl: product.galleryImages?.[0]?.kvnProduct?.url,
    ...chosen,
  };
}

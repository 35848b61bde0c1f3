import type { ProductReferences } from '@/features/product/state/completeLook';
import { commerceRequest } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { PreBasketPageRequest } from '../state/page';

/** What goes with a product that has just been added. */
export const preBasketPageApi = ({ pid }: PreBasketPageRequest, { user, status, token }: Shopper) =>
  commerceRequest<ProductReferences>({
    path: ['users', user, 'carts', status._kvnub, 'preBasketPage', 'product', pid],
    query: { addedProduct: pid },
    token,
  });

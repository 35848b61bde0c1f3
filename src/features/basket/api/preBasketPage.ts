import type { ProductReferences } from '@/features/product/state/completeLook';
import { sendBackendRequest } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { PreBasketPageRequest } from '../state/page';

/** Fetches products that match a product that the shopper has just added to the cart. */
export const preBasketPageApi = ({ pid }: PreBasketPageRequest, { user, status, token }: Shopper) =>
  sendBackendRequest<ProductReferences>({
    path: ['users', user, 'carts', status._kvnub, 'preBasketPage', 'product', pid],
    query: { addedProduct: pid },
    token,
  });

import type { ProductReferences } from '@/features/product/state/completeLook';
import { sendBackendRequest } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { PreBasketPageRequest } from '../state/page';

/** Fetches products that match a product that the shopper has just added to the cart. */
export const fetchPreBasketSuggestions = (
  { pid }: PreBasketPageRequest,
  { user, status, token }: Shopper,
) => {
  const { _kvnub: cartId } = status;
  return sendBackendRequest<ProductReferences>({
    path: ['users', user, 'carts', cartId, 'preBasketPage', 'product', pid],
    query: { addedProduct: pid },
    token,
  });
};

/** Names under which the web shop uses this code. */
export { fetchPreBasketSuggestions as preBasketPageApi };

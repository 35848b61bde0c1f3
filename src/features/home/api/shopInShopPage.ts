import { SHOP_IN_SHOP_API_METHOD_NAME } from '@/config/appConstants';
import { fetchCmsPage } from '@/features/content/api/cmsPage';
import type { Shopper } from '@/services/session/shopper';
import type { ShopInShopPage } from '../state/shopInShopPage';

/** Fetches the page of a shop-in-shop. The ID of such a shop can have several parts, for example "brand/summer". */
export const fetchShopInShopPage = async (
  { sisid }: { sisid: string },
  { token }: Shopper,
): Promise<ShopInShopPage> => ({
  ...(await fetchCmsPage({
    apiName: SHOP_IN_SHOP_API_METHOD_NAME,
    path: ['sis', ...sisid.split('/')],
    token,
  })),
  sisid,
});

/** Names under which the web shop uses this code. */
export { fetchShopInShopPage as sisPageApi };

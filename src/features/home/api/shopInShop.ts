import type { Shopper } from '@/app/session/shopper';
import { SHOP_IN_SHOP_API_METHOD_NAME } from '@/config/appConstants';
import type { SisPage } from '../state/sisPage';
import { cmsPageRequest } from './cmsPage';

/** A shop's id may have several parts: "brand/summer". */
export const sisPageApi = async ({ sisid }: { sisid: string }, { token }: Shopper): Promise<SisPage> => ({
  ...(await cmsPageRequest({
    apiName: SHOP_IN_SHOP_API_METHOD_NAME,
    path: ['sis', ...sisid.split('/')],
    token,
  })),
  sisid,
});

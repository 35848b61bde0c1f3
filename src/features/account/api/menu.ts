/** Requests of the account menu. */
import { MYACCOUNT_MENU_API_NAME } from '@/config/appConstants';
import { sendBackendRequest } from '@/services/http';
import type { GiftCardBalance, GiftCardBalanceRequest } from '../state/giftCardBalance';
import type { AccountMenu } from '../state/menu';
import type { Wallet } from '../state/wallet';

interface RequestToken {
  token: string;
}

export const myAccountMenuApi = (_: object, { token }: RequestToken) =>
  sendBackendRequest<AccountMenu>({
    apiName: MYACCOUNT_MENU_API_NAME,
    version: 'v3',
    path: ['navigationNodes'],
    query: { departmentId: 'STATIC,MORE,BRAND,FEATURE', depthLevel: -1, fields: 'OPTIMIZED' },
    token,
  });

export const fetchCreditBalance = (_: object, { token }: RequestToken) =>
  sendBackendRequest<Wallet>({ version: 'v3', path: ['walletDetails'], query: { fields: 'DEFAULT' }, token });

/** The backend requires a PIN, but accepts an empty one. */
export const giftCardBalanceCheckApi = (
  { cardNumber, user }: GiftCardBalanceRequest & { user: string },
  { token }: RequestToken,
) =>
  sendBackendRequest<GiftCardBalance>({
    method: 'POST',
    path: ['users', user, 'gift-card', 'balance'],
    query: {},
    json: { cardNumber, pin: '' },
    token,
  });

/** Names under which the web shop uses this code. */
export { fetchCreditBalance as getMyCreditWalletBalanceAPI };

/** Sessions of the services. A token says whom it stands for, so phones stay signed in when the sandbox starts anew. */
import type { Shopper } from './shoppers';
import { moment, world } from './world';

type TokenKind = keyof typeof world.tokensFrom;

const GUEST = 'guest';
const createToken = (kind: TokenKind, shopper?: Shopper) =>
  `${kind}.${shopper?.customerPK ?? GUEST}.${moment()}`;

/** The token service's answer; a guest gets nothing to renew a token with. */
export const issueTokens = (shopper?: Shopper) => ({
  access_token: createToken('access', shopper),
  ...(shopper && { refresh_token: createToken('refresh', shopper) }),
  token_type: 'bearer',
  expires_in: 43199,
  scope: 'basic extended',
});

/** Whom a token stands for: a shopper, or "guest". Undefined when the services refuse it. */
export function holderOf(token = '', kind: TokenKind = 'access') {
  const [ofKind, customer, issued] = token.split('.');
  if (ofKind !== kind || !(Number(issued) > world.tokensFrom[kind])) return undefined;
  return customer === GUEST ? GUEST : world.shoppers.find(({ customerPK }) => customerPK === customer);
}

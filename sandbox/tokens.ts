/**
 * Issues and checks access and refresh tokens. A token contains its owner's ID, so phones stay signed in when the
 * sandbox restarts and forgets which tokens it issued.
 */
import { getUniqueTimestamp, sandboxData } from './sandboxData';
import type { Shopper } from './shoppers';

type TokenKind = keyof typeof sandboxData.tokensValidFrom;

const GUEST = 'guest';
const createToken = (kind: TokenKind, shopper?: Shopper) =>
  `${kind}.${shopper?.customerPK ?? GUEST}.${getUniqueTimestamp()}`;

/** Creates the token response for a shopper, or for a guest, who gets no refresh token. */
export const issueTokens = (shopper?: Shopper) => ({
  access_token: createToken('access', shopper),
  ...(shopper && { refresh_token: createToken('refresh', shopper) }),
  token_type: 'bearer',
  expires_in: 43199,
  scope: 'basic extended',
});

/** Returns the shopper that a token belongs to, or "guest". Returns undefined if the token is invalid or expired. */
export function findTokenHolder(token = '', kind: TokenKind = 'access') {
  const [tokenKind, ownerId, issuedAt] = token.split('.');
  const isValid = tokenKind === kind && Number(issuedAt) > sandboxData.tokensValidFrom[kind];
  if (!isValid) return undefined;
  return ownerId === GUEST ? GUEST : sandboxData.shoppers.find(({ customerPK }) => customerPK === ownerId);
}

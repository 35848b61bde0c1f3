/** What the commerce services' resources share: who asks, at which shop, and how a refusal looks. */
import type { Context, MiddlewareHandler } from 'hono';
import type { ConceptKey } from '@/config/settings';
import type { Shopper } from '../../shoppers';

export interface CommerceEnv {
  Variables: {
    concept: ConceptKey;
    /** Undefined for a guest. */
    shopper?: Shopper;
  };
}

/** For resources of a signed-in shopper. */
export type SignedInContext = Context<CommerceEnv & { Variables: { shopper: Shopper } }>;

/** A request for one cart, or for a part of it. */
export type CartContext = Context<CommerceEnv, '/:id'>;

export const sendError = (c: Context, status: 400 | 401 | 403 | 404, type: string, message: string) =>
  c.json({ errors: [{ type, message }] }, status);

const PRODUCT_ERRORS = {
  unknown: ['UnknownIdentifierError', 'No such product'],
  'sold out': ['InsufficientStockError', 'The product is out of stock'],
  limit: ['CommerceCartModificationError', 'The most that one order may hold is in the cart already'],
} as const;

/** Says why a cart can't take so many of a product. */
export function sendProductError(c: Context, problem: keyof typeof PRODUCT_ERRORS) {
  const [type, message] = PRODUCT_ERRORS[problem];
  return sendError(c, 400, type, message);
}

/** Once a cart has become an order, too. */
export const sendCartNotFound = (c: Context) =>
  c.json({ errors: [{ type: 'CartError', reason: 'notFound', message: 'Cart not found.' }] }, 400);

/** For resources below `/users/:user`: a shopper is named by "current" or their id, a guest by "anonymous". */
export const requireOwnUser: MiddlewareHandler<CommerceEnv> = async (c, next) => {
  const { shopper } = c.var;
  const names = shopper ? ['current', shopper.uid] : ['anonymous'];
  if (!names.includes(c.req.param('user') ?? '')) {
    return sendError(c, 401, 'AccessDeniedError', 'Access is denied');
  }
  await next();
};

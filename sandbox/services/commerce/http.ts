/** Request contexts and error responses that the backend's handlers share. */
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

/** Context of requests that only signed-in shoppers can send. */
export type SignedInContext = Context<CommerceEnv & { Variables: { shopper: Shopper } }>;

/** Context of requests for a cart, whose ID is in the path. */
export type CartContext = Context<CommerceEnv, '/:id'>;

export const sendError = (c: Context, status: 400 | 401 | 403 | 404, type: string, message: string) =>
  c.json({ errors: [{ type, message }] }, status);

const PRODUCT_ERRORS = {
  unknown: ['UnknownIdentifierError', 'No such product'],
  'sold out': ['InsufficientStockError', 'The product is out of stock'],
  limit: ['CommerceCartModificationError', 'The cart already holds as many as one order may have'],
} as const;

/** Sends an error response that says why a product can't be added to a cart, or why its quantity isn't possible. */
export function sendProductError(c: Context, problem: keyof typeof PRODUCT_ERRORS) {
  const [type, message] = PRODUCT_ERRORS[problem];
  return sendError(c, 400, type, message);
}

/** Sends the error response for a cart that doesn't exist. A cart is removed when its order is placed. */
export const sendCartNotFound = (c: Context) =>
  c.json({ errors: [{ type: 'CartError', reason: 'notFound', message: 'Cart not found.' }] }, 400);

/**
 * Rejects requests for another user's data. The path contains "anonymous" for a guest, and "current" or the shopper's
 * ID for a signed-in shopper.
 */
export const requireOwnUser: MiddlewareHandler<CommerceEnv> = async (c, next) => {
  const { shopper } = c.var;
  const ownNames = shopper ? ['current', shopper.uid] : ['anonymous'];
  if (!ownNames.includes(c.req.param('user') ?? '')) {
    return sendError(c, 401, 'AccessDeniedError', 'Access is denied');
  }
  await next();
};

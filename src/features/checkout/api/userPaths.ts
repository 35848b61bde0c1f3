import type { Shopper } from '@/services/session/shopper';

/** Returns the URL segment that identifies a signed-in shopper. Guests can't check out, so they need none. */
export const getUserPathSegment = ({ status }: Shopper) =>
  ('userEmail' in status && status.userEmail) || 'current';

/** Returns the URL path of a signed-in shopper's cart, or of something below it. */
export const buildCartPath = (shopper: Shopper, ...rest: string[]) => [
  'users',
  getUserPathSegment(shopper),
  'carts',
  shopper.status._kvnub,
  ...rest,
];

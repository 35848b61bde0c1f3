import type { Shopper } from '@/services/session/shopper';

/** Nobody checks out as a guest. */
export const ownerOf = ({ status }: Shopper) => ('userEmail' in status && status.userEmail) || 'current';

/** Where a signed-in shopper's cart stands. */
export const cartPath = (shopper: Shopper, ...rest: string[]) => [
  'users',
  ownerOf(shopper),
  'carts',
  shopper.status._kvnub,
  ...rest,
];

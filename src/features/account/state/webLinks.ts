/** Links of the web shop's account page. No screen of the app shows them. */
import { getSpriteBackground } from '@/config/shops';

/** `iconX` and `iconY` are the position of the link's icon in an image that contains all icons. */
function createLink(title: string, description: string, page: string, iconX: number, iconY: number) {
  const cssBackground = `${getSpriteBackground(iconX, iconY)} no-repeat`;
  return { title, description, href: `/in/en/my-account/${page}`, spriteUrl: cssBackground };
}

const profile = createLink('Profile', 'Manage your personal details.', 'profile', -712, -202);
const addresses = createLink(
  'My Addresses',
  'Manage your shipping and billing addresses.',
  'address-book',
  -754,
  -201,
);
const credit = createLink('My Credit', 'View your available credit balance.', 'my-credit', -24, -246);
const reviews = createLink('Reviews', 'View all your reviews.', 'getReviews', -66, -247);
const rewards = createLink(
  'Kelvara Rewards',
  'Earn and spend valuable loyalty points for instant savings.',
  'loyalty',
  -105,
  -244,
);
const favourites = createLink('Favourites', 'View your most wanted products.', 'wishlist', -144, -245);
const payment = createLink('Payment', 'Manage your payment preferences.', 'payment-details', -184, -245);
const collection = createLink(
  'Click & Collect',
  'Manage your collection stores.',
  'clickAndCollect',
  -226,
  -246,
);
const orders = createLink('Orders', 'View and track your orders.', 'orders', -264, -244);
const mails = createLink(
  'Email Preferences',
  'Manage your news letter and email preferences.',
  'getSubscriptions',
  -308,
  -248,
);

export const labels = {
  header: 'One account to rule them all',
  description: 'Manage your account across all participating brands from one place.',
};
export const leftNavLinks = [profile, addresses, credit, reviews, rewards];
export const rightNavLinks = [favourites, payment, collection, orders, mails];
export const mobNavLinks = [
  profile,
  favourites,
  addresses,
  payment,
  credit,
  collection,
  reviews,
  orders,
  rewards,
  mails,
];
/** Link that opens no page, because a tap signs the shopper out. */
export const signOutLink = {
  ...createLink('Sign out', 'Sign out from your account.', '', -346, -246),
  href: ' ',
};

/** Names under which the web shop uses this code. */
export { signOutLink as signOut };

/**
 * The screens from the product page to the order confirmation. The browser loads them together in one file, because
 * code that two separately loaded files share would move into the file that the app loads at its start.
 */
export { default as Cart } from '@/features/instore/screens/basket/CheckoutPage';
export { default as ThankYou } from '@/features/payment/screens/confirmation/ThankYou';
export { default as Product } from '@/features/product/screens/page/Product';
export { default as QuickCheckout } from './page/QuickCheckout';

/**
 * Exports the screens from the product page to the order confirmation, so that browsers load them as one file. In
 * separate files, the code that they share would be moved into the file that is loaded at the app's start.
 */
export { default as Cart } from '@/features/instore/screens/basket/BasketPage';
export { default as ThankYou } from '@/features/payment/screens/confirmation/ThankYou';
export { default as Product } from '@/features/product/screens/page/Product';
export { default as QuickCheckout } from './page/QuickCheckout';

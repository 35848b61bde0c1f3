/** Texts that both delivery sections use. */
export const shippingLabels = {
  ccTitle: 'Click & Collect',
  ccDescription: 'Order this product now and collect it from a store of your choice.',
  piTitle: 'Pay in installments',
  payEasyInstallmentsOrders: 'Pay in easy installments on orders of',
  moreSelectBanks: 'or more. Available for select banks.',
  sameDayDelivery: 'Same Day Delivery',
  sameDayDeliveryOrder: 'For Same Day Delivery, order before 12:00 PM on business days.',
  paymentMsg:
    'We accept PayPal, Debit and Credit Cards, Cash on Delivery, NetBanking, Wallets, Kelvara Rewards Points and Gift Cards.',
  nqDeliveryMsg:
    'Select a convenient delivery date and time from the Shipping page. Your shipping charge will depend on your location.',
} as const;

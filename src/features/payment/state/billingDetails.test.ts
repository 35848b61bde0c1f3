import { getConceptLocalConfig } from '@/config/runtime';
import type { CartResponse } from '@/features/basket/state/cartResponse';
import { getCartDataFromResponse } from '@/features/checkout/state/cart';
import { CLICK_AND_COLLECT, HOME_DELIVERY, type ShippingMethod } from '@/features/checkout/state/shipping';
import { type BillingDetails, createPaymentDetails, getUsableSavedCards } from './billingDetails';
import type { CheckoutConfig } from './configuration';
import { getCartDependentDetails } from './deductions';
import { PAYMENT_DETAILS_INITIAL_REDUX_STATE, type PaymentMode } from './paymentDetails';

const config: CheckoutConfig = getConceptLocalConfig('auralis').quickCheckoutPage;
const limits = { threshold: 10000, lowerThreshold: 100 };

/**
 * Creates billing details for ₹1000 that allow every payment mode. Each field of `changes` changes a payment mode, or
 * removes it if the value is null.
 */
const createBill = (
  changes: Partial<Record<string, PaymentMode | null>> = {},
  rest: BillingDetails = {},
): BillingDetails => ({
  cart: { code: '7', totalPrice: { value: 1000 } },
  availablePaymentModes: [...(config.mobile.supportedPaymentModes ?? [])].flatMap((code) =>
    changes[code] === null ? [] : { code, enabled: true, ...limits, ...changes[code] },
  ),
  supportedNetBanks: [],
  supportedWallets: [{ key: 'W', value: 'Wallet' }],
  installmentEligibleData: { cartEligibility: true, emiEnabled: true, minimumThreshold: 500 },
  ...rest,
});
const withTotal = (value: number): BillingDetails => ({ cart: { code: '7', totalPrice: { value } } });

function createDetails(
  bill: BillingDetails,
  settings = config,
  shippingMethod: ShippingMethod = HOME_DELIVERY,
) {
  const cart = getCartDataFromResponse(bill.cart ?? {});
  const current = PAYMENT_DETAILS_INITIAL_REDUX_STATE;
  return createPaymentDetails(settings, shippingMethod, current, bill, cart);
}

/** Returns the text below each method's name, in brackets if the method is disabled. */
const getShownTexts = ({
  supportedPaymentMethods,
}: Pick<ReturnType<typeof createDetails>, 'supportedPaymentMethods'>) =>
  Object.fromEntries(
    supportedPaymentMethods.map(({ method, enabled, subTitle }) => [
      method,
      enabled ? subTitle : `(${subTitle})`,
    ]),
  );

test('all methods are enabled in the configured order if the billing details allow them', () => {
  const details = createDetails(createBill({}, { codPaymentCost: '₹1,049.50' }));
  expect(Object.entries(getShownTexts(details))).toEqual([
    ['PAY_BY_CARD', 'Use your Credit or Debit card.'],
    ['NET_BANKING', 'Pay by your preferred bank.'],
    ['WALLET', 'Pay with your preferred wallet.'],
    ['EMI', 'Pay in easy installments.'],
    ['COD_PAYMENT_MODE', '+ ₹1050'],
    ['UPI', 'Pay with UPI apps'],
    ['BNPL', 'Buy now pay later'],
  ]);
  expect(details).toMatchObject({
    selectedPaymentMethod: 'PAY_BY_CARD',
    selectedPaymentMode: 'CREDIT_CARD',
    paymentData: { selectedCardFormType: 'FRESH_CARD', showNewCardForm: true },
  });
});

const COD = 'COD_PAYMENT_MODE';
const NOT_FOR_GIFT_CARDS = '(Not applicable for Gift cards / Membership purchase)';

test.each<[string, BillingDetails, Record<string, string | undefined>]>([
  [
    'only credit cards are offered if debit cards are not allowed',
    createBill({ DEBIT_CARD: null }),
    { PAY_BY_CARD: 'Use your Credit card.' },
  ],
  [
    'only debit cards are offered if the total is too high for credit cards',
    createBill({ CREDIT_CARD: { threshold: 999 } }),
    { PAY_BY_CARD: 'Use your Debit card.' },
  ],
  [
    'paying by card is not offered if neither type of card is allowed',
    createBill({ CREDIT_CARD: null, DEBIT_CARD: null }),
    { PAY_BY_CARD: undefined },
  ],
  [
    'methods are disabled if the total is above their limit',
    createBill({}, withTotal(10001)),
    {
      PAY_BY_CARD: '(Card payment not available.)',
      [COD]: '(Only available for orders less than ₹10000)',
      EMI: '(Only available for orders less than ₹10000)',
      UPI: '(Only available for orders less than ₹10000)',
    },
  ],
  [
    'methods are disabled if the total is below their limit',
    createBill({}, withTotal(99.5)),
    { [COD]: '(Available on orders above ₹100)', EMI: '(Available on orders above ₹500)' },
  ],
  [
    'methods are enabled if the total is exactly their limit',
    createBill({}, withTotal(10000)),
    { [COD]: 'Pay after delivery', UPI: 'Pay with UPI apps' },
  ],
  [
    'instalments are disabled without a reason if the cart is not eligible',
    createBill({}, { installmentEligibleData: { cartEligibility: false } }),
    { EMI: '()' },
  ],
  [
    'net banking and wallets are disabled if there are no banks or wallets',
    createBill({}, { supportedNetBanks: undefined, supportedWallets: [] }),
    {
      NET_BANKING: '(Supported bank list not available. Please try later.)',
      WALLET: '(Supported wallet options not available. Please try later.)',
    },
  ],
  [
    'cash on delivery is disabled for made-to-order furniture',
    createBill({}, { isCustomFurniture: true, isGiftCard: true }),
    { [COD]: '(Only available for non- Made to Order products)' },
  ],
  [
    'cash on delivery is disabled for a membership',
    createBill({}, { subscriptionItemPresent: true }),
    { [COD]: NOT_FOR_GIFT_CARDS },
  ],
  [
    'cash on delivery is disabled if the cart also contains a gift card',
    createBill({}, { cart: { totalPrice: { value: 1000 }, isMixProduct: true } }),
    { [COD]: NOT_FOR_GIFT_CARDS },
  ],
])('%s', (_, bill, expected) => {
  const texts = getShownTexts(createDetails(bill));
  expect(Object.fromEntries(Object.keys(expected).map((method) => [method, texts[method]]))).toEqual(
    expected,
  );
});

test('six default methods are offered if the configuration lists none', () => {
  const { supportedPaymentModes } = config.mobile;
  const details = createDetails(createBill(), { ...config, mobile: { supportedPaymentModes } });
  const methods = ['PAY_BY_CARD', 'EMI', COD, 'NET_BANKING', 'WALLET', 'UPI'];
  expect(details.supportedPaymentMethods.map(({ method }) => method)).toEqual(methods);
});

test('cash on delivery is disabled if the shopper collects the order in a store', () => {
  const details = createDetails(createBill(), config, CLICK_AND_COLLECT);
  expect(getShownTexts(details)[COD]).toBe('(Only available on Home Delivery.)');
});

test('only payment methods that the configuration supports are offered', () => {
  const mobile = { ...config.mobile, supportedPaymentModes: ['UPI', 'SMS'] };
  expect(getShownTexts(createDetails(createBill(), { ...config, mobile }))).toEqual({
    UPI: 'Pay with UPI apps',
  });
  expect(createDetails(createBill(), { common: {}, mobile: {} }).supportedPaymentMethods).toEqual([]);
});

const noCards = { CREDIT_CARD: null, DEBIT_CARD: null };
const card = { id: '1', isSecured: true };

test.each<[string, BillingDetails, object]>([
  [
    'a shopper with saved cards sees them first',
    createBill({}, { debitCardPaymentInfos: [card] }),
    {
      selectedPaymentMethod: 'PAY_BY_CARD',
      paymentData: { selectedCardFormType: 'SAVED_CARD', showNewCardForm: false, showSavedCardsList: true },
    },
  ],
  [
    'a method that the backend has disabled is not selected',
    createBill({ ...noCards, NET_BANKING: { errMsg: 'down' }, WALLET: { enabled: false } }),
    {
      selectedPaymentMethod: 'EMI',
      selectedPaymentMode: 'EMI',
    },
  ],
  [
    'the shopper must confirm cash on delivery before they can order',
    createBill({ ...noCards, NET_BANKING: null, WALLET: null, EMI: null }),
    {
      selectedPaymentMethod: COD,
      paymentData: { enablePayNowButton: false },
    },
  ],
  [
    'no method is selected if the total is negative',
    createBill({}, withTotal(-1)),
    { selectedPaymentMethod: '', paymentData: {} },
  ],
  [
    'the payment mode of the cart is kept',
    createBill({}, { cart: { totalPrice: { value: 1000 }, paymentMode: { code: COD } } }),
    {
      selectedPaymentMethod: 'PAY_BY_CARD',
      selectedPaymentMode: COD,
    },
  ],
  [
    'paying by card is selected if nothing is left to pay',
    createBill({}, withTotal(0)),
    {
      selectedPaymentMethod: 'PAY_BY_CARD',
      zeroCostDetails: { enabled: true },
    },
  ],
])('%s', (_, bill, expected) => {
  expect(createDetails(bill)).toMatchObject(expected);
});

test('only secured cards are listed, and default cards come first', () => {
  const createCard = (id: string, rest = {}) => ({ id, isSecured: true, ...rest });
  const cards = getUsableSavedCards({
    creditCardPaymentInfos: [
      createCard('1', { cardType: { code: 'visa' } }),
      createCard('2', { isSecured: false }),
      createCard('3', { defaultPayment: true }),
    ],
    debitCardPaymentInfos: [
      createCard('4', { cardType: 'rupay' }),
      createCard('5', { defaultPayment: true }),
    ],
  });
  expect(cards.map(({ id, cardType }) => id + cardType)).toEqual(['3', '5', '1visa', '4rupay']);
});

test('well-known banks are shown on the page, and all others in a separate list', () => {
  const banks = ['HDFB', 'XYZ', 'AXIB'].map((key) => ({ key, value: `${key} of the services` }));
  expect(createDetails(createBill({}, { supportedNetBanks: banks })).netBanking).toEqual({
    supportedOnPageBankList: [
      { key: 'AXIB', value: 'Axis NB' },
      { key: 'HDFB', value: 'HDFC Bank' },
      { key: 'OTHER_BANK', value: 'Other bank' },
    ],
    supportedDropdownBankList: [banks[1]],
  });
});

test('a new total enables and disables methods, but keeps what the shopper has entered', () => {
  const response: CartResponse = {
    code: '7',
    totalPrice: { value: 90 },
    installmentEligibleData: { minimumThreshold: 50 },
    loyaltyInfo: { valuePerPoint: 0.25, totalAvailablePoints: 123.456, maxRedeemablePoints: 0.29 },
  };
  const before = createDetails(createBill({ EMI: { lowerThreshold: 0 } }));
  const change = getCartDependentDetails(HOME_DELIVERY, before, getCartDataFromResponse(response), response);
  expect(change).not.toHaveProperty('paymentData');
  expect(getShownTexts(change)).toMatchObject({
    EMI: 'Pay in easy installments.',
    UPI: '(Available on orders above ₹100)',
  });
  expect(change.loyaltyInfo).toEqual({
    valuePerPoint: 0.25,
    totalAvailablePoints: 123.45,
    maxRedeemablePoints: 0.29,
    minRedeemablePoints: 0,
  });
});

test.each([
  [
    "a method is disabled if the total would be above its limit without the bank's discount",
    9990,
    { bankOfferDiscount: 20 },
    '(Only available for orders less than ₹10000)',
  ],
  [
    "a method is enabled if the total would reach its minimum without the bank's discount",
    95,
    { bankOfferDiscount: 10 },
    'Pay with UPI apps',
  ],
  [
    'a method is enabled if the total would be within its limit without the cash-on-delivery charge',
    10020,
    { paymentCost: { value: 39 } },
    'Pay with UPI apps',
  ],
])('%s', (_, value, amounts, expectedText) => {
  const response: CartResponse = { code: '7', totalPrice: { value }, ...amounts };
  const cart = getCartDataFromResponse(response);
  const before = createDetails(createBill());
  const change = getCartDependentDetails(HOME_DELIVERY, before, cart, response);
  expect(getShownTexts(change).UPI).toBe(expectedText);
});

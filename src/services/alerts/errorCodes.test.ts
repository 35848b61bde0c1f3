import { ERROR_CATEGORIES } from './errorCodeFields';
import { ErrorCodeManager } from './errorCodeManager';
import { PAYMENT_SDK_ERRORS, QUICK_CHECKOUT_ERRORS } from './errorCodes';

type Tree = { readonly [name: string]: string | Tree };
const { CART, PAYMENT, SHIPPING } = QUICK_CHECKOUT_ERRORS;
const SDK = PAYMENT_SDK_ERRORS.PAYMENT;

/** Returns all codes in the tree, each with the names that lead to it. */
const listCodes = (tree: Tree, parentPath: string[] = []): [path: string[], code: string][] =>
  Object.entries(tree).flatMap(([name, value]) => {
    if (name === 'PREFIX') return [];
    const path = [...parentPath, name];
    return typeof value === 'string' ? [[path, value]] : listCodes(value, path);
  });

test('every error has a code of its own, which contains its page and its kind', () => {
  const codes = [CART, PAYMENT, SHIPPING, SDK].map((page) => listCodes(page));
  expect(codes.map((page) => page.length)).toEqual([19, 96, 113, 3]);
  expect(new Set(codes.flat().map(([, code]) => code)).size).toBe(231);
  expect(codes.flat().filter(([, code]) => !ErrorCodeManager.isValidErrorCode(code))).toEqual([]);

  const misplaced = [CART, PAYMENT, SHIPPING].flatMap((page) =>
    listCodes(page).filter(([[, kind], code]) => {
      const category = ERROR_CATEGORIES[kind as keyof typeof ERROR_CATEGORIES];
      return !code.startsWith(`${page.PREFIX}-${category}-`);
    }),
  );
  expect(misplaced).toEqual([]);
});

test('error codes keep the numbers that customer support uses, even if these are out of order', () => {
  expect(PAYMENT.PAYMENT_MODE_CHANGE_SAGA.AUTHENTICATION.TOKEN_RETRIEVAL_ERROR).toBe('QP-AU-06');
  expect(PAYMENT.PAYMENT_TRANSACTION_RESPONSE_SAGA.SYSTEM.BNPL_PAYMENT_PROCESSING_ERROR).toBe('QP-SY-48');
  expect(SHIPPING.PINCODE_SERVICEABILITY_SAGA.VALIDATION.PINCODE_INVALID).toBe('QS-VL-41');
  expect(SHIPPING.ADD_NEW_ADDRESS_SAGA.VALIDATION.PINCODE_INVALID).toBe('QS-VL-29');
});

const GENERAL_TEXT = 'Something went wrong. Please try again later.';

test.each<[rule: string, message: string | undefined, code: string | undefined, shown: string]>([
  ['is followed by its error code', 'Payment failed', 'QP-NE-25', 'Payment failed (QP-NE-25)'],
  ['is followed by a code of the payment SDK', 'Payment failed', 'QPS-PY-02', 'Payment failed (QPS-PY-02)'],
  ['stays as it is without a code', 'Payment failed', undefined, 'Payment failed'],
  ['is replaced by a general text if it is empty', '', 'QP-NE-25', GENERAL_TEXT],
  ['is replaced by a general text if it is missing', undefined, 'QP-NE-25', GENERAL_TEXT],
])('an error message %s', (_rule, message, code, shown) => {
  expect(ErrorCodeManager.formatErrorMessage(message, code)).toBe(shown);
});

test.each([
  'qp-ne-25',
  'QPSX-VL-01',
  'QP-V-01',
  'QP-VL-1',
  'QP-VL-123',
  'QP VL 01',
  'QP-VL-01 ',
  'QP-VL-01\n',
])('the malformed code %j is not added to the message', (code) => {
  expect(ErrorCodeManager.formatErrorMessage('Payment failed', code)).toBe('Payment failed');
});

test('an error code is split into its parts, and the current page can only be set by its prefix', () => {
  expect(ErrorCodeManager.parseErrorCode('QS-VL-19')).toMatchObject({
    pagePrefix: 'QS',
    category: 'VL',
    number: '19',
    pageInfo: { name: 'Quick Checkout - Shipping' },
  });
  expect(ErrorCodeManager.parseErrorCode('AG-SY-01')).toMatchObject({ isValid: true, pageInfo: undefined });
  expect(ErrorCodeManager.getErrorCategory('oops')).toBe('SY');

  jest.spyOn(console, 'log').mockImplementation();
  ErrorCodeManager.setCurrentPage('QC');
  ErrorCodeManager.setCurrentPage('QUICK_CHECKOUT_CART');
  expect(ErrorCodeManager.getCurrentPage()).toBe('QC');
});

/** Tests net banking, wallets, UPI and pay later as a shopper uses them. */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { observableAlerts } from '@/services/alerts/alertManager';
import { getReceivedRequests, simulateFault } from '../../../../../jest/app';
import { holdResponse } from '../../../../../jest/holdResponse';
import { getButton, openPayment, waitForPaymentPage } from '../../../../../jest/paymentPage';
import { getPaymentData } from '../../state/selectors';
import { fetchUpiIntentAppsRequestSuccess, type UpiApp } from '../../state/upi';
import { getAvailableUPIOptionsSelector } from '../../state/upiApps';

const option = (name: string | RegExp) => screen.getByRole('radio', { name });

async function openMethod(method: RegExp) {
  const app = await openPayment();
  fireEvent.press(getButton(method));
  await waitForPaymentPage();
  return app;
}

test('the shopper can pay with a bank on the page, or with one from the list of other banks', async () => {
  const { store } = await openMethod(/^Net Banking/);
  expect(getButton('PAY NOW')).toBeDisabled();
  fireEvent.press(option(/HDFC Bank/));
  expect(getButton('PAY NOW')).toBeEnabled();

  fireEvent.press(option(/Other bank/));
  expect(getButton('PAY NOW')).toBeDisabled();
  fireEvent.press(getButton('Select bank'));
  fireEvent.press(option('Banyan Bank'));
  expect(option(/Other bank/)).toBeChecked();
  expect(getButton('PAY NOW')).toBeEnabled();
  fireEvent.press(getButton('Select bank: Banyan Bank'));
  expect(option('Banyan Bank')).toBeChecked();
  fireEvent.press(getButton('Close'));
  expect(getPaymentData(store.getState()).selectedNetBankCode).toBe('BNYB');
});

test('the selected wallet is cleared when the shopper selects another payment method', async () => {
  await openMethod(/^Wallets/);
  fireEvent.press(option(/Paytm/));
  expect(getButton('PAY NOW')).toBeEnabled();
  fireEvent.press(getButton(/^Net Banking/));
  await waitForPaymentPage();
  fireEvent.press(getButton(/^Wallets/));
  await waitForPaymentPage();
  expect(option(/Paytm/)).not.toBeChecked();
  expect(getButton('PAY NOW')).toBeDisabled();
});

const gPay = { title: 'Google Pay', value: 'app.gpay' };
const unknownApps = ['A', 'B', { value: 'app.c' }, 'D', 'E', 'F'];
test.each<[what: string, installed: UpiApp[], expectedOptions: unknown[]]>([
  [
    'UPI offers the installed apps that the shop knows, even if their names are written differently',
    ['phonepe', gPay, 'Stranger'],
    [
      ['GPay', { name: 'Google Pay', packageName: 'app.gpay', title: 'Google Pay' }],
      ['PhonePe', { name: 'phonepe', intentApp: 'phonepe' }],
    ],
  ],
  [
    'UPI offers the first five installed apps if the shop knows none of them',
    unknownApps,
    [
      ['A', { name: 'A', intentApp: 'a' }],
      ['B', { name: 'B', intentApp: 'b' }],
      ['App 3', { name: 'App 3', packageName: 'app.c' }],
      ['D', { name: 'D', intentApp: 'd' }],
      ['E', { name: 'E', intentApp: 'e' }],
    ],
  ],
])('%s', async (_what, installed, expectedOptions) => {
  const { store } = await openMethod(/^UPI/);
  act(() => void store.dispatch(fetchUpiIntentAppsRequestSuccess(installed)));
  const options = getAvailableUPIOptionsSelector(store.getState());
  // The last option is for a UPI ID.
  expect(options.map(({ key, app }) => [key, app])).toEqual([...expectedOptions, ['Others', undefined]]);
});

test('the shopper can only pay with the UPI ID that the backend has verified', async () => {
  const { store } = await openMethod(/^UPI/);
  fireEvent.press(await screen.findByRole('radio', { name: /Google pay/ }));
  expect(getButton('PAY NOW')).toBeEnabled();
  fireEvent.press(option(/Other UPI apps/));
  expect(getButton('PAY NOW')).toBeDisabled();

  const field = screen.getByLabelText('New UPI ID');
  const verify = () => fireEvent.press(getButton('Verify'));
  fireEvent.changeText(field, 'nobody');
  verify();
  await screen.findByText('Invalid UPI ID entered, please enter a valid ID');
  await simulateFault({ match: 'validateVPA', status: 503 });
  verify();
  await screen.findByText('Oops! something went wrong! Please try again later.');

  fireEvent.changeText(field, ' asha @okbank=');
  const releaseResponse = holdResponse('validateVPA');
  verify();
  fireEvent.changeText(field, 'eve@okbank');
  await act(releaseResponse);
  expect(await getReceivedRequests('validateVPA')).toHaveLength(3);
  expect(getButton('PAY NOW')).toBeDisabled();

  verify();
  await screen.findByRole('button', { name: 'Verified. Clear UPI ID' });
  expect(getButton('PAY NOW')).toBeEnabled();
  expect(getPaymentData(store.getState()).selectedUpiCode).toBe('eve@okbank');
});

test("if the shopper's pay-later account isn't linked yet, they can only pay with LINK & PAY", async () => {
  await openMethod(/^Pay Later/);
  const [request] = await getReceivedRequests('checkBnplMerchantEligibility');
  expect(JSON.parse(request?.body ?? '')).toEqual({ mobileNumber: '9876543210', merchantName: 'ALL' });
  fireEvent.press(option(/LazyPay/));
  expect(getButton('PAY NOW')).toBeEnabled();
  expect(screen.queryByRole('button', { name: 'LINK & PAY' })).toBeNull();
  fireEvent.press(option(/Simpl/));
  expect(getButton('PAY NOW')).toBeDisabled();
  expect(getButton('LINK & PAY')).toBeEnabled();
});

test('a pay-later company that refuses the order shows its reason', async () => {
  await openPayment();
  const eligibilityFailureReason = 'Not for this order';
  const value = { title: 'Lender', linkAndPay: true, isEligible: false, eligibilityFailureReason };
  const body = { bankCode: [{ key: 'LENDER', value }] };
  await simulateFault({ match: 'checkBnplMerchantEligibility', status: 200, body });
  fireEvent.press(getButton(/^Pay Later/));
  await waitForPaymentPage();
  fireEvent.press(option(/Lender/));
  screen.getByText(eligibilityFailureReason);
  expect(getButton('LINK & PAY')).toBeDisabled();
  expect(getButton('PAY NOW')).toBeDisabled();
});

test.each([
  ['if the pay-later companies cannot be loaded', { status: 500 }, 'QP-SY-39'],
  ['if pay later is refused without a reason', { status: 200, body: { error: true } }, undefined],
])('%s, the page says that pay later is not available', async (_, response, code) => {
  await openPayment();
  await simulateFault({ match: 'checkBnplMerchantEligibility', ...response });
  fireEvent.press(getButton(/^Pay Later/));
  await waitForPaymentPage();
  screen.getByText(/Pay Later options aren't available right now/);
  expect(observableAlerts.get().currentAlert?.message.match(/QP-SY-39/)?.[0]).toBe(code);
});

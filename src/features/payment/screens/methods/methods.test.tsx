/** With whom the shopper pays: what makes PAY NOW take taps, and what the services are told then. */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { alertChannel } from '@/services/alerts/alertManager';
import { fault, received } from '../../../../../jest/app';
import { hold } from '../../../../../jest/hold';
import { button, openPayment, settled } from '../../../../../jest/paymentPage';
import { getPaymentDataReduxState } from '../../state/selectors';
import { fetchUpiIntentAppsRequestSuccess, type UpiApp } from '../../state/upi';
import { getAvailableUPIOptionsSelector } from '../../state/upiApps';

const choice = (name: string | RegExp) => screen.getByRole('radio', { name });

async function open(method: RegExp) {
  const app = await openPayment();
  fireEvent.press(button(method));
  await settled();
  return app;
}

test('any bank can be paid with: those without a row of their own are in a list', async () => {
  const { store } = await open(/^Net Banking/);
  expect(button('PAY NOW')).toBeDisabled();
  fireEvent.press(choice(/HDFC Bank/));
  expect(button('PAY NOW')).toBeEnabled();

  fireEvent.press(choice(/Other bank/));
  expect(button('PAY NOW')).toBeDisabled();
  fireEvent.press(button('Select bank'));
  fireEvent.press(choice('Banyan Bank'));
  expect(choice(/Other bank/)).toBeChecked();
  expect(button('PAY NOW')).toBeEnabled();
  fireEvent.press(button('Select bank: Banyan Bank'));
  expect(choice('Banyan Bank')).toBeChecked();
  fireEvent.press(button('Close'));
  expect(getPaymentDataReduxState(store.getState()).selectedNetBankCode).toBe('BNYB');
});

test('a wallet is forgotten with the next method', async () => {
  await open(/^Wallets/);
  fireEvent.press(choice(/Paytm/));
  expect(button('PAY NOW')).toBeEnabled();
  fireEvent.press(button(/^Net Banking/));
  await settled();
  fireEvent.press(button(/^Wallets/));
  await settled();
  expect(choice(/Paytm/)).not.toBeChecked();
  expect(button('PAY NOW')).toBeDisabled();
});

const gPay = { title: 'Google Pay', value: 'app.gpay' };
const strangers = ['A', 'B', { value: 'app.c' }, 'D', 'E', 'F'];
test.each<[what: string, installed: UpiApp[], offered: unknown[]]>([
  [
    'apps that the shop knows, whatever their name is written like',
    ['phonepe', gPay, 'Stranger'],
    [
      ['GPay', { name: 'Google Pay', packageName: 'app.gpay', title: 'Google Pay' }],
      ['PhonePe', { name: 'phonepe', intentApp: 'phonepe' }],
    ],
  ],
  [
    'the first five of a phone that has only others',
    strangers,
    [
      ['A', { name: 'A', intentApp: 'a' }],
      ['B', { name: 'B', intentApp: 'b' }],
      ['App 3', { name: 'App 3', packageName: 'app.c' }],
      ['D', { name: 'D', intentApp: 'd' }],
      ['E', { name: 'E', intentApp: 'e' }],
    ],
  ],
])('UPI offers %s, and then a UPI ID', async (_what, installed, offered) => {
  const { store } = await open(/^UPI/);
  act(() => void store.dispatch(fetchUpiIntentAppsRequestSuccess(installed)));
  const options = getAvailableUPIOptionsSelector(store.getState());
  expect(options.map(({ key, app }) => [key, app])).toEqual([...offered, ['Others', undefined]]);
});

test('a UPI ID can be paid with once the services know it, and no other than the one they were asked about', async () => {
  const { store } = await open(/^UPI/);
  fireEvent.press(await screen.findByRole('radio', { name: /Google pay/ }));
  expect(button('PAY NOW')).toBeEnabled();
  fireEvent.press(choice(/Other UPI apps/));
  expect(button('PAY NOW')).toBeDisabled();

  const field = screen.getByLabelText('New UPI ID');
  const verify = () => fireEvent.press(button('Verify'));
  fireEvent.changeText(field, 'nobody');
  verify();
  await screen.findByText('Invalid UPI ID entered, please enter a valid ID');
  await fault({ match: 'validateVPA', status: 503 });
  verify();
  await screen.findByText('Oops! something went wrong! Please try again later.');

  fireEvent.changeText(field, ' asha @okbank=');
  const answerArrives = hold('validateVPA');
  verify();
  fireEvent.changeText(field, 'eve@okbank');
  await act(answerArrives);
  expect(await received('validateVPA')).toHaveLength(3);
  expect(button('PAY NOW')).toBeDisabled();

  verify();
  await screen.findByRole('button', { name: 'Verified. Clear UPI ID' });
  expect(button('PAY NOW')).toBeEnabled();
  expect(getPaymentDataReduxState(store.getState()).selectedUpiCode).toBe('eve@okbank');
});

test('who lends the money is asked about this shopper; a new account is linked by a button of its own', async () => {
  await open(/^Pay Later/);
  const [asked] = await received('checkBnplMerchantEligibility');
  expect(JSON.parse(asked?.body ?? '')).toEqual({ mobileNumber: '9876543210', merchantName: 'ALL' });
  fireEvent.press(choice(/LazyPay/));
  expect(button('PAY NOW')).toBeEnabled();
  expect(screen.queryByRole('button', { name: 'LINK & PAY' })).toBeNull();
  fireEvent.press(choice(/Simpl/));
  expect(button('PAY NOW')).toBeDisabled();
  expect(button('LINK & PAY')).toBeEnabled();
});

test('whoever lends nothing for this order says why', async () => {
  await openPayment();
  const eligibilityFailureReason = 'Not for this order';
  const value = { title: 'Lender', linkAndPay: true, isEligible: false, eligibilityFailureReason };
  const body = { bankCode: [{ key: 'LENDER', value }] };
  await fault({ match: 'checkBnplMerchantEligibility', status: 200, body });
  fireEvent.press(button(/^Pay Later/));
  await settled();
  fireEvent.press(choice(/Lender/));
  screen.getByText(eligibilityFailureReason);
  expect(button('LINK & PAY')).toBeDisabled();
  expect(button('PAY NOW')).toBeDisabled();
});

test.each([
  ['without an answer about pay later', { status: 500 }, 'QP-SY-39'],
  ['where pay later is refused without a reason', { status: 200, body: { error: true } }, undefined],
])('%s the panel says that it is not available', async (_, answer, code) => {
  await openPayment();
  await fault({ match: 'checkBnplMerchantEligibility', ...answer });
  fireEvent.press(button(/^Pay Later/));
  await settled();
  screen.getByText(/Pay Later options aren't available right now/);
  expect(alertChannel.get().currentAlert?.message.match(/QP-SY-39/)?.[0]).toBe(code);
});

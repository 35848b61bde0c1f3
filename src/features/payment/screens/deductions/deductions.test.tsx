/** Tests credit, reward points and gift cards as a shopper uses them. */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { getReceivedRequests, getSdkEvents, simulateFault } from '../../../../../jest/app';
import { holdResponse } from '../../../../../jest/holdResponse';
import { getButton, openPayment, waitForPaymentPage } from '../../../../../jest/paymentPage';

const field = (id: string) => screen.getByTestId(`PAYMENT_${id}_FIELD`);
const tap = async (name: string | RegExp) => {
  fireEvent.press(getButton(name));
  await waitForPaymentPage();
};

test('credit is used by default, and stays selected if the request to change it fails', async () => {
  await openPayment(3);
  const checkbox = screen.getByRole('checkbox', { name: 'Use My Credits Rs. 350' });
  const tapCheckbox = async () => {
    fireEvent.press(checkbox);
    await waitForPaymentPage();
  };
  const countReports = async () =>
    (await getSdkEvents()).filter(({ data }) => JSON.stringify(data).includes('My Credits')).length;
  expect(checkbox).toBeChecked();
  const reported = await countReports();
  expect(reported).toBeGreaterThan(0);
  await simulateFault({ match: 'selectWallet', status: 400 });
  await tapCheckbox();
  expect(checkbox).toBeChecked();
  await tapCheckbox();
  expect(checkbox).not.toBeChecked();
  expect(await countReports()).toBe(reported);
  await tapCheckbox();
  expect(checkbox).toBeChecked();
  expect(await countReports()).toBe(2 * reported);
});

test('reward points within the limits can be applied and removed again', async () => {
  await openPayment(3);
  await tap(/^Kelvara Reward Points/);
  const enter = (text: string) => fireEvent.changeText(field('KVZ_USERKVZPOINTS'), text);
  const getRupees = () => field('KVZ_USERKVZPOINTSINRUPEES').props.value;
  for (const wrong of ['99', '0', '1.2.3', '.', '1241']) {
    enter(wrong);
    expect(getRupees()).toBe('₹ 0');
    expect(getButton('Apply')).toBeDisabled();
  }
  enter('');
  expect(getButton('Apply')).toBeDisabled();
  enter('1 50a');
  expect(getRupees()).toBe('₹ 90');
  await tap('Apply');
  expect((await getReceivedRequests('redeemPoints')).map(({ body }) => body)).toEqual([
    'cartId=cart-1&redeemPoints=150',
  ]);
  screen.getByText('YAY! You applied 150 KVZ points/ ₹90 for this purchase!!');

  await tap('Have a Gift Card?');
  screen.getByText('Your savings: 90');
  await tap(/^Kelvara Reward Points/);
  await tap('CHANGE');
  expect(field('KVZ_USERKVZPOINTS').props.value).toBe('');
  expect(getButton('Apply')).toBeDisabled();
});

test('a gift card needs its number and PIN, and an error disappears when they are edited', async () => {
  await openPayment(3);
  await tap('Have a Gift Card?');
  const enter = (number: string, pin: string) => {
    fireEvent.changeText(field('GIFTCARD_CARDNUMBER'), number);
    fireEvent.changeText(field('GIFTCARD_PINNUMBER'), pin);
  };
  for (const [number, pin] of [
    ['600351000000482', '123456'],
    ['6003510000004821', '12345'],
  ] as const) {
    enter(number, pin);
    expect(getButton('APPLY')).toBeDisabled();
  }
  enter('6003510000004854', '123456');
  const releaseResponse = holdResponse('gift-card/apply');
  fireEvent.press(getButton('APPLY'));
  const expectOneRequest = async () => expect(await getReceivedRequests('gift-card/apply')).toHaveLength(1);
  await waitFor(expectOneRequest);
  fireEvent.press(getButton('APPLY'));
  await act(releaseResponse);
  await waitForPaymentPage();
  await expectOneRequest();
  screen.getByText('Your Gift Card has expired.');
  expect(field('GIFTCARD_CARDNUMBER').props.value).toBe('6003510000004854');

  enter('6003 5100 0000 4821', '123456');
  expect(screen.queryByText('Your Gift Card has expired.')).toBeNull();
  await simulateFault({
    match: 'gift-card/apply',
    status: 200,
    body: { errors: [{ message: 'KVN.giftcard.invalid.input' }] },
  });
  await tap('APPLY');
  screen.getByText('Your Gift Card number or pin is incorrect.');
  await simulateFault({ match: 'gift-card/apply', drop: 'before' });
  await tap('APPLY');
  screen.getByText(/^Oops! something went wrong/);
  await simulateFault({ match: 'gift-card/apply', drop: 'after' });
  await tap('APPLY');
  screen.getByText('6003 5100 0000 4821');
  screen.getByText('You can use Rs. 500 from this gift card');
  expect(field('GIFTCARD_CARDNUMBER').props.value).toBe('');
  expect(field('GIFTCARD_PINNUMBER').props.value).toBe('');

  await tap(/^Kelvara Reward Points/);
  screen.getByText('1 Gift card applied. Total savings: 500');
  await tap(/^Have a Gift Card/);
  await tap('Remove');
  expect(screen.queryByText('6003 5100 0000 4821')).toBeNull();
});

/** Credit, points and gift cards, as a shopper uses them. */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { fault, received, sdkEvents } from '../../../../../jest/app';
import { hold } from '../../../../../jest/hold';
import { button, openPayment, settled } from '../../../../../jest/paymentPage';

const field = (id: string) => screen.getByTestId(`PAYMENT_${id}_FIELD`);
const tap = async (name: string | RegExp) => {
  fireEvent.press(button(name));
  await settled();
};

test('credit is used from the start; its tick says what the cart has, also when a change fails', async () => {
  await openPayment(3);
  const box = screen.getByRole('checkbox', { name: 'Use My Credits Rs. 350' });
  const use = async () => {
    fireEvent.press(box);
    await settled();
  };
  const uses = async () =>
    (await sdkEvents()).filter(({ data }) => JSON.stringify(data).includes('My Credits')).length;
  expect(box).toBeChecked();
  const reported = await uses();
  expect(reported).toBeGreaterThan(0);
  await fault({ match: 'selectWallet', status: 400 });
  await use();
  expect(box).toBeChecked();
  await use();
  expect(box).not.toBeChecked();
  expect(await uses()).toBe(reported);
  await use();
  expect(box).toBeChecked();
  expect(await uses()).toBe(2 * reported);
});

test('points within the limits can be applied, and be taken off again', async () => {
  await openPayment(3);
  await tap(/^Kelvara Reward Points/);
  const enter = (text: string) => fireEvent.changeText(field('KVZ_USERKVZPOINTS'), text);
  const worth = () => field('KVZ_USERKVZPOINTSINRUPEES').props.value;
  for (const wrong of ['99', '0', '1.2.3', '.', '1241']) {
    enter(wrong);
    expect(worth()).toBe('₹ 0');
    expect(button('Apply')).toBeDisabled();
  }
  enter('');
  expect(button('Apply')).toBeDisabled();
  enter('1 50a');
  expect(worth()).toBe('₹ 90');
  await tap('Apply');
  expect((await received('redeemPoints')).map(({ body }) => body)).toEqual([
    'cartId=cart-1&redeemPoints=150',
  ]);
  screen.getByText('YAY! You applied 150 KVZ points/ ₹90 for this purchase!!');

  await tap('Have a Gift Card?');
  screen.getByText('Your savings: 90');
  await tap(/^Kelvara Reward Points/);
  await tap('CHANGE');
  expect(field('KVZ_USERKVZPOINTS').props.value).toBe('');
  expect(button('Apply')).toBeDisabled();
});

test('a gift card is applied by number and PIN; whatever is against it stands below them until they change', async () => {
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
    expect(button('APPLY')).toBeDisabled();
  }
  enter('6003510000004854', '123456');
  const answerArrives = hold('gift-card/apply');
  fireEvent.press(button('APPLY'));
  const isAskedOnce = async () => expect(await received('gift-card/apply')).toHaveLength(1);
  await waitFor(isAskedOnce);
  fireEvent.press(button('APPLY'));
  await act(answerArrives);
  await settled();
  await isAskedOnce();
  screen.getByText('Your Gift Card has expired.');
  expect(field('GIFTCARD_CARDNUMBER').props.value).toBe('6003510000004854');

  enter('6003 5100 0000 4821', '123456');
  expect(screen.queryByText('Your Gift Card has expired.')).toBeNull();
  await fault({
    match: 'gift-card/apply',
    status: 200,
    body: { errors: [{ message: 'KVN.giftcard.invalid.input' }] },
  });
  await tap('APPLY');
  screen.getByText('Your Gift Card number or pin is incorrect.');
  await fault({ match: 'gift-card/apply', drop: 'before' });
  await tap('APPLY');
  screen.getByText(/^Oops! something went wrong/);
  await fault({ match: 'gift-card/apply', drop: 'after' });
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

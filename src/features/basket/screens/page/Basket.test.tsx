import { useRoute } from '@react-navigation/native';
import { fireEvent, screen } from '@testing-library/react-native';
import { fault, freshStart, received, remember, scenario } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import { catalogue } from '../../../../../sandbox/catalogue';
import { makeCart } from '../../../../../sandbox/world';
import Basket from './Basket';

beforeEach(freshStart);

function fillBasket() {
  const cart = makeCart('auralis');
  const [size] = catalogue.auralis.products[0]?.sizes ?? [];
  cart.entries.push({ code: size?.code ?? '', quantity: 1 });
  remember({ _kvnub: cart.guid });
}
const openBasket = () => openRoute('Cart', {}, () => useRoute().name === 'Cart' && <Basket />);

test('a basket that a link opens is not taken for an empty one, which asks for the home page', async () => {
  fillBasket();
  await openBasket();
  await screen.findByText('1 Product');
  expect(await received('uberhomepage')).toEqual([]);
});

test('a basket that could not be had is not called empty, and comes at another try', async () => {
  fillBasket();
  await fault({ match: '/cart', times: 50, status: 500 });
  await openBasket();
  const again = await screen.findByRole('button', { name: 'Try again' });
  expect(screen.queryByText(/^Choose from the departments/)).toBeNull();
  await scenario('default');
  fillBasket();
  fireEvent.press(again);
  await screen.findByText('1 Product');
});

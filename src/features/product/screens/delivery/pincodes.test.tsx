import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { freshStart, received, remember } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import { productPageSuccess } from '../../state/productPage';
import { NearByStoreContainer } from './NearByStores';
import { PincodeCheck } from './PincodeCheck';

const KURTA = '190181';

beforeEach(freshStart);

test('a cleared pincode takes its estimate along, until the next answer', async () => {
  remember({ _kvnupin: '411001' });
  const { store } = await openRoute('Product', { path: `/in/en/p/${KURTA}` }, () => (
    <PincodeCheck pid={KURTA} />
  ));
  act(() => void store.dispatch(productPageSuccess({ code: KURTA })));
  const field = screen.getByLabelText('Enter your Pincode');
  await screen.findByText(/^Deliver/);
  for (const text of ['', '4', '411001']) {
    fireEvent.changeText(field, text);
    expect(screen.queryByText(/^Deliver/)).toBeNull();
  }
  fireEvent.press(screen.getByRole('button', { name: 'Check' }));
  await screen.findByText(/^Deliver/);
});

test('the stores of a pincode stay while another is thought of, which the next visit begins with', async () => {
  const { store } = await openRoute('Product', {}, NearByStoreContainer);
  act(() => void store.dispatch(productPageSuccess({ code: KURTA, conceptDelivery: true })));
  const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
  const type = (text: string) => fireEvent.changeText(screen.getByLabelText('Enter Pincode'), text);
  press(/Try now/);
  type('143001');
  press('Check');
  await screen.findByText('No Results Found!');
  expect(screen.queryByRole('button', { name: 'Change' })).toBeNull();

  press('Clear');
  press('Expand your search');
  await screen.findAllByText('Map view');
  const asked = (await received('nearByStores')).map(({ body }) => JSON.parse(body));
  expect(asked.map(({ custPincode, distanceConstraint }) => [custPincode, distanceConstraint])).toEqual([
    ['143001', true],
    ['143001', false],
  ]);
  type('1');
  expect(screen.queryByText('Map view')).toBeNull();

  press('Close');
  press(/Try now/);
  await waitFor(() => press('Change'));
  expect(screen.getByLabelText('Enter Pincode').props.value).toBe('143001');
});

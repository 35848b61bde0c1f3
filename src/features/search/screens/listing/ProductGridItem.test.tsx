import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { getOpenedProductPosition } from '@/features/catalogue/state/openedProduct';
import { userSegmentsSuccess } from '@/features/location/state/userSegments';
import { shopperSummarySuccess } from '@/features/loyalty/state/shopperSummary';
import type { UnbxdProduct } from '@/features/search/state/listing';
import { parseListingPath } from '@/features/search/state/listingPath';
import { updateRouter } from '@/services/navigation/routerState';
import { userRequestSuccess } from '@/services/session/user';
import { getReceivedRequests, getSdkEvents, resetAppAndSandbox } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import { ProductGridItem } from './ProductGridItem';

beforeEach(resetAppAndSandbox);

const kurta: UnbxdProduct = {
  productCode: '7-red',
  uniqueId: '7',
  name: 'Straight Kurta',
  badgeVisible: [',true,new,New,1', ',,sale,Sale,3'],
  productUrl: '/women/kurtas/straight/p/7',
  price: 999,
  wasPrice: 1499,
  membershipPrice: 949,
  employeePrice: 900,
  bestPrice: 850,
  membershipBestPrice: 840,
  employeeBestPrice: 830,
};

const show = () =>
  openRoute('Listing', {}, () => (
    <ProductGridItem product={kurta} productIndex={12} imagePrefix="" isPortrait={false} style={{}} />
  ));

test.each([
  ['a guest', userRequestSuccess({}), '₹999 ₹1,499Best price ₹850'],
  ['an employee', userRequestSuccess({ isEmployee: true }), '₹900 ₹1,499Best price ₹830'],
  ['a shopper with member prices', userSegmentsSuccess({ segmentData: ['MEMBERSHIP'] }), '₹949 ₹1,499'],
  [
    'a shopper with member offers',
    shopperSummarySuccess({ isLoyal: true }),
    '₹999 ₹1,499Lumex best price ₹840',
  ],
])('%s sees only visible badges, and the right prices', async (_, action, prices) => {
  const { store } = await show();
  act(() => {
    store.dispatch(action);
  });
  expect(screen.getByRole('link')).toHaveTextContent(`NewStraight Kurta${prices}`);
});

test('opening a product from the list reports its position and its discount', async () => {
  const { store } = await show();
  const path = '/in/en/c/women';
  act(() => {
    store.dispatch(updateRouter({ asPath: path, query: parseListingPath(path) }));
    store.dispatch(userRequestSuccess({ customerPK: '88' }));
  });
  await act(async () => fireEvent.press(screen.getByText('Straight Kurta')));

  expect(getOpenedProductPosition()).toBe(13);
  await waitFor(async () => {
    const [click] = await getSdkEvents('productPLP');
    const [select] = await getSdkEvents('select_item');
    const [pixel] = await getReceivedRequests('1p.jpg');
    expect(click?.data).toMatchObject({ productId: '7-red', productPosition: 13, productDiscount: 500 });
    expect(select?.data.items).toMatchObject([{ item_list_name: 'Category Pages', index: 13, price: 999 }]);
    const { searchParams } = new URL(pixel?.url ?? '');
    expect(searchParams.get('uid')).toBe('uid-88');
    expect(JSON.parse(searchParams.get('data') ?? '')).toMatchObject({ pid: '7' });
  });
});

import { type RouteProp, useRoute } from '@react-navigation/native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { AppState, Text } from 'react-native';
import { applyListingPath } from '@/features/search/state/listingPath';
import { openOnlyHomePage } from '@/services/navigation/navigation';
import type { Routes } from '@/services/navigation/routes';
import { getSdkEvents, resetAppAndSandbox, setStoredValues } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import { useReportImpression } from './useReportImpression';

beforeEach(resetAppAndSandbox);

const PRODUCTS = Array.from('abcdefghijkl');

function Products() {
  const { params } = useRoute<RouteProp<Routes>>();
  const reportImpression = useReportImpression(params?.path);
  return PRODUCTS.map((item_id) => (
    <Text key={item_id} onPress={() => reportImpression({ item_id })}>
      {item_id}
    </Text>
  ));
}

const viewProducts = (products: string) => {
  for (const product of products) fireEvent.press(screen.getByText(product));
};

/** Waits for this number of reports, and returns the products of each one as a text. */
async function reported(count: number) {
  await waitFor(async () => expect(await getSdkEvents('view_item_list')).toHaveLength(count), {
    interval: 5,
  });
  return (await getSdkEvents('view_item_list')).map(({ data }) =>
    (data.items as { item_id: string }[]).map(({ item_id }) => item_id).join(''),
  );
}

/** Tells the app that it has moved to the background. */
const leaveApp = () => {
  for (const [, listener] of jest.mocked(AppState.addEventListener).mock.calls) listener('background');
};

test('each product is reported once: ten at a time, and the rest when the shopper leaves', async () => {
  setStoredValues({ _kvzid: 'card-5' });
  await openRoute('Listing', { path: '/in/en/c/women' }, Products);
  viewProducts('abcabcdefghij');
  viewProducts('k');
  expect(await reported(1)).toEqual(['abcdefghij']);
  leaveApp();
  expect(await reported(2)).toEqual(['abcdefghij', 'k']);
  expect((await getSdkEvents('view_item_list'))[1]?.data.kvzID).toBe('card-5');
  viewProducts('l');
  act(() => applyListingPath('/in/en/c/women?discount=20,100'));
  expect(await reported(3)).toEqual(['abcdefghij', 'k', 'l']);
  viewProducts('ab');
  act(openOnlyHomePage);
  expect(await reported(4)).toEqual(['abcdefghij', 'k', 'l', 'ab']);
});

import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import type { CmsComponent } from '@/features/content/state/cmsPage';
import { trackScreenView } from '@/services/reports';
import { getSdkEvents, resetAppAndSandbox, startApp } from '../../../../jest/app';
import { openRoute } from '../../../../jest/route';
import CmsProductCarousel from './CmsProductCarousel';

beforeEach(resetAppAndSandbox);

const products = [{ code: '1', name: 'Beads', price: { value: 99 } }];
const [past, soon] = [Date.now() - 60000, String(Date.now() + 3600000)];

test.each<[what: string, CmsComponent, text: string]>([
  [
    'a sale has a countdown',
    { showTimer: 'true', timerStartTime: past, timerEndTime: soon },
    'Beads Sale ends in ',
  ],
  ['a sale without an end time has no countdown', { showTimer: true, timerStartTime: past }, 'Beads'],
  ["a sale that hasn't started is hidden", { showTimer: 'true', timerStartTime: soon }, ''],
  [
    'a sale can be shown without a countdown',
    { showTimer: 'false', timerStartTime: past, timerEndTime: soon },
    'Beads',
  ],
  ['a sale that has ended is hidden', { showTimer: 'false', timerEndTime: past }, ''],
  ['products without a sale are always shown', { timerEndTime: past }, 'Beads'],
])('%s', async (_, times, text) => {
  await openRoute('ShopInShop', {}, () => (
    <CmsProductCarousel component={{ products, ...times }} slot={{}} slotPosition={1} page="ShopInShop" />
  ));
  const texts = screen.queryAllByText(/^Beads|^Sale ends in 00h/).map(({ props }) => props.children);
  expect(texts.sort().join(' ').replace(/00h.*/, '')).toBe(text);
});

test("a sale's products are shown until its end, even if the end was postponed meanwhile", () => {
  jest.useFakeTimers();
  const carousel = (times: CmsComponent) => (
    <CmsProductCarousel component={{ products, ...times }} slot={{}} slotPosition={1} page="ShopInShop" />
  );
  const { store } = startApp();
  const shown = render(carousel({ showTimer: true, timerEndTime: past }), {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });
  expect(screen.queryByText('Beads')).toBeNull();
  const sale = (seconds: number) => {
    const timerEndTime = Date.now() + seconds * 1000;
    return { showTimer: true, timerStartTime: past, timerEndTime };
  };
  shown.rerender(carousel(sale(3)));
  shown.rerender(carousel(sale(99)));
  act(() => jest.advanceTimersByTime(9000));
  screen.getByText('Beads');
  act(() => jest.advanceTimersByTime(99_000));
  expect(screen.queryByText('Beads')).toBeNull();
  jest.useRealTimers();
});

test.each([
  ['are reported on a department page', 'Department', ['view_promotion', 'select_item', 'select_promotion']],
  ["aren't reported in a shop-in-shop", 'ShopInShop', []],
] as const)('views and taps of products %s', async (_, page, expected) => {
  const badges = [
    { badges: { title: 'New' }, visible: true, position: 'lefttop' },
    { badges: { title: 'Sale' }, visible: false, position: 'righttop' },
  ];
  const beads = { ...products[0], basePrice: { value: 149 }, badges };
  await openRoute(page, {}, () => (
    <CmsProductCarousel component={{ products: [beads] }} slot={{}} slotPosition={1} page={page} />
  ));
  const tile = screen.getByRole('link');
  expect(tile).toHaveTextContent('NewBeads₹99 ₹149');
  // The product comes into view.
  fireEvent(tile, 'change', true);
  fireEvent.press(tile);
  void trackScreenView('last');
  await waitFor(async () => {
    const reports = (await getSdkEvents()).map(({ name }) => name);
    expect(reports.filter((name) => /promotion|item|screenView/.test(name))).toEqual([
      ...expected,
      'screenView',
    ]);
  });
});

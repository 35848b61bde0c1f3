import { act, render, screen } from '@testing-library/react-native';
import type { CmsBanner } from '../state/cmsPage';
import { OfferCountdown, ShopInShopCountdown } from './BannerCountdowns';
import { BannerList } from './BannerList';
import { CountdownTimer } from './CountdownTimer';

const NOW = Date.parse('2026-01-01T12:00:00Z');
beforeEach(() => jest.useFakeTimers({ now: NOW }));
afterEach(() => jest.useRealTimers());

const pass = (seconds: number) => act(() => jest.advanceTimersByTime(seconds * 1000));
/** Returns the texts of all numbers. Before the first second has passed, a banner shows "- -" instead. */
const digits = () => screen.queryAllByText(/^\d+$|^- -$/).map(({ props }) => props.children);

test.each([
  ['on a banner', 3725.4, OfferCountdown, ['- -', '- -', '- -'], ['01', '02', '04']],
  ['in a shop-in-shop', 3725.4, ShopInShopCountdown, ['01', '02', '05'], ['01', '02', '04']],
  ['of more than four days', 360001, ShopInShopCountdown, ['100', '00', '01'], ['100', '00', '00']],
])('a countdown %s shows hours, minutes and seconds', (_, totalSeconds, Countdown, first, next) => {
  render(<Countdown totalSeconds={totalSeconds} onEnd={() => {}} />);
  expect(digits()).toEqual(first);
  pass(1);
  expect(digits()).toEqual(next);
});

test('a countdown ends only once, even if the app was in the background meanwhile', () => {
  const onEnd = jest.fn();
  render(<ShopInShopCountdown totalSeconds={2.5} onEnd={onEnd} />);
  pass(2);
  expect(digits()).toEqual(['00', '00', '00']);
  expect(onEnd).not.toHaveBeenCalled();
  jest.setSystemTime(NOW + 3600000);
  pass(1);
  expect(onEnd).toHaveBeenCalledTimes(1);
});

test('a banner disappears when its offer ends, and appears again if it gets a new offer', () => {
  const banner = (linkUrlText: string, showTimer: string, start: number, end: number) => ({
    linkUrlText,
    showTimer,
    timerStartTime: NOW + start * 1000,
    timerEndTime: String(NOW + end * 1000),
  });
  const createList = (...gridBanners: CmsBanner[]) => (
    <BannerList component={{ gridBanners }} slot={{}} slotPosition={1} page="Department" />
  );
  const { rerender } = render(
    createList(
      banner('now', 'true', -9, 3),
      banner('soon', 'true', 9, 99),
      banner('over', 'true', -9, -1),
      banner('always', 'false', -9, -1),
    ),
  );
  const names = () => screen.getAllByRole('link').map(({ props }) => props.accessibilityLabel);
  expect(names()).toEqual(['now', 'always']);
  pass(4);
  expect(names()).toEqual(['always']);
  rerender(createList(banner('next', 'true', -9, 99)));
  expect(names()).toEqual(['next']);
  rerender(createList(banner('longer', 'true', -9, 999)));
  pass(200);
  expect(names()).toEqual(['longer']);
});

const HOUR = 3600;
const endIn = (seconds: number) => new Date(NOW + seconds * 1000).toISOString();

test.each([
  ['exactly two days before the end', 48 * HOUR, {}, 'Expires in 48H : 0M : 0S! Avail now!'],
  ['more than two days before the end', 48 * HOUR + 0.001, {}, undefined],
  ['some hours before the end', 7509.9, {}, 'Expires in 2H : 5M : 9S! Avail now!'],
  ['some hours before the end, in a sheet', 7509.9, { isModal: true }, 'Ends in 2h 5m 9s'],
  ['at the end', 0, {}, 'Promotion has expired'],
  ['after the end, on a card', -9, { isNewCard: true }, 'Ends in 0h 0m 0s'],
])('%s, the countdown of a promotion shows the right text', (_, seconds, variant, text) => {
  render(<CountdownTimer endDate={endIn(seconds)} {...variant} />);
  expect(screen.queryByTestId('countdown_timer')?.props.children).toBe(text);
});

test('the countdown of a promotion appears two days before the end', () => {
  render(<CountdownTimer endDate={endIn(49 * HOUR)} />);
  pass(HOUR);
  expect(screen.getByText('Expires in 48H : 0M : 0S! Avail now!')).toBeTruthy();
});

test.each(['', 'soon'])('a promotion with the invalid end date "%s" shows no countdown', (endDate) => {
  render(<CountdownTimer endDate={endDate} />);
  expect(screen.queryByTestId('countdown_timer')).toBeNull();
});

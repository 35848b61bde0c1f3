import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ScrollView, Text } from 'react-native';
import { CardStrip } from './CardStrip';

/** Distance between the left edges of two cards. */
const CARD_DISTANCE = 316;

/** Renders three cards. Returns the calls that scroll them. */
function renderCards() {
  render(
    <CardStrip testID="cards" cardWidth={300} paging={{ name: 'card' }}>
      {['one', 'two', 'three'].map((card) => (
        <Text key={card}>{card}</Text>
      ))}
    </CardStrip>,
  );
  const { scrollTo } = screen.UNSAFE_getByType(ScrollView).instance;
  scrollTo.mockClear();
  return scrollTo.mock.calls as { x: number }[][];
}
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const scrollTo = (x: number) =>
  fireEvent.scroll(screen.getByTestId('cards'), {
    nativeEvent: {
      contentOffset: { x },
      contentSize: { width: 3 * CARD_DISTANCE + 16 },
      layoutMeasurement: { width: 390 },
    },
  });

const waitUntilScrollingEnds = () => act(() => jest.runAllTimers());

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('the arrows continue at the other end of the row, even if they are tapped quickly', () => {
  const scrollCalls = renderCards();
  press('Previous card');
  screen.getByText('3/3');
  press('Next card');
  scrollTo(2 * CARD_DISTANCE - 1);
  press('Next card');
  screen.getByText('2/3');
  expect(scrollCalls.map(([position]) => position?.x)).toEqual([2 * CARD_DISTANCE, 0, CARD_DISTANCE]);
});

test('after a swipe, the counter shows the new card when scrolling has ended', () => {
  renderCards();
  scrollTo(CARD_DISTANCE - 20);
  screen.getByText('1/3');
  waitUntilScrollingEnds();
  screen.getByText('2/3');
  scrollTo(3 * CARD_DISTANCE + 16 - 390);
  waitUntilScrollingEnds();
  screen.getByText('3/3');
});

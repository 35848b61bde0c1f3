import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ScrollView, Text } from 'react-native';
import { CardStrip } from './CardStrip';

const STEP = 316;

function show() {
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
const turn = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const scrollTo = (x: number) =>
  fireEvent.scroll(screen.getByTestId('cards'), {
    nativeEvent: {
      contentOffset: { x },
      contentSize: { width: 3 * STEP + 16 },
      layoutMeasurement: { width: 390 },
    },
  });

const rest = () => act(() => jest.runAllTimers());

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('the arrows lead from the last card to the first and back, and quick taps add up', () => {
  const scrolled = show();
  turn('Previous card');
  screen.getByText('3/3');
  turn('Next card');
  scrollTo(2 * STEP - 1);
  turn('Next card');
  screen.getByText('2/3');
  expect(scrolled.map(([to]) => to?.x)).toEqual([2 * STEP, 0, STEP]);
});

test('after a swipe, the counter changes when scrolling has ended, also for the last card', () => {
  show();
  scrollTo(STEP - 20);
  screen.getByText('1/3');
  rest();
  screen.getByText('2/3');
  scrollTo(3 * STEP + 16 - 390);
  rest();
  screen.getByText('3/3');
});

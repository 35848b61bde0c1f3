import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Dimensions, ScrollView, Text } from 'react-native';
import { Carousel } from './Carousel';

const { width } = Dimensions.get('window');

/** Renders a carousel. Returns the pages that it reports to `onTurn`, and a function that replaces its pages. */
function renderCarousel() {
  const reportedPages: string[] = [];
  const carousel = (pages: string[]) => (
    <Carousel
      testID="pages"
      label="Numbers"
      interval={5000}
      pages={pages}
      renderPage={(page) => <Text>{page}</Text>}
      onTurn={(index) => reportedPages.push(pages[index] ?? 'none')}
    />
  );
  const { rerender } = render(carousel(['one', 'two', 'three']));
  return { reportedPages, changePages: (pages: string[]) => rerender(carousel(pages)) };
}

/** Position 0 is a copy of the last page, position 1 is the first page. */
const scrollToPosition = (position: number, visibleWidth = width) =>
  fireEvent.scroll(screen.getByTestId('pages'), {
    nativeEvent: { contentOffset: { x: position * width }, layoutMeasurement: { width: visibleWidth } },
  });

test('the last page is followed by the first, and the first is preceded by the last', () => {
  const { reportedPages } = renderCarousel();
  for (const position of [1, 1.3, 1.6, 2, 3, 4, 0]) scrollToPosition(position);
  expect(reportedPages).toEqual(['two', 'three', 'one', 'three']);
});

test('the page stays the same when a browser hides the carousel, and therefore reports position 0', () => {
  const { reportedPages } = renderCarousel();
  scrollToPosition(2);
  scrollToPosition(0, 0);
  expect(reportedPages).toEqual(['two']);
});

test('each page is shown for the same time, even after several changes', async () => {
  jest.useFakeTimers();
  renderCarousel();
  const { scrollTo } = screen.UNSAFE_getByType(ScrollView).instance;
  for (const position of [2, 3]) {
    scrollTo.mockClear();
    await act(() => jest.advanceTimersByTimeAsync(5000));
    expect(scrollTo.mock.calls).toEqual([[{ x: position * width }]]);
    scrollToPosition(position);
  }
  jest.useRealTimers();
});

test('if Android cancels a drag, the current page is shown for its full time again', async () => {
  jest.useFakeTimers();
  renderCarousel();
  const { scrollTo } = screen.UNSAFE_getByType(ScrollView).instance;
  scrollTo.mockClear();
  const advanceTime = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
  await advanceTime(4000);
  fireEvent(screen.getByTestId('pages'), 'touchStart');
  fireEvent(screen.getByTestId('pages'), 'touchCancel');
  await advanceTime(4000);
  expect(scrollTo).not.toHaveBeenCalled();
  await advanceTime(1000);
  expect(scrollTo).toHaveBeenCalled();
  jest.useRealTimers();
});

test('if the list gets shorter, the carousel starts again with its first page', async () => {
  jest.useFakeTimers();
  const { changePages } = renderCarousel();
  scrollToPosition(3);
  const { scrollTo } = screen.UNSAFE_getByType(ScrollView).instance;
  scrollTo.mockClear();
  changePages(['four', 'five']);
  await act(() => jest.advanceTimersByTimeAsync(5000));
  expect(scrollTo.mock.calls).toEqual([[{ x: width, animated: false }], [{ x: 2 * width }]]);
  jest.useRealTimers();
});

import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Image } from 'expo-image';
import { AutoSizeImage } from './AutoSizeImage';

const picture = (name: string) => `https://media.kelvara.example/${name}.svg`;
const shown = () => JSON.stringify(screen.getByTestId('picture').props.source);

test('an image gets its own shape; if it fails, the loading image is shown until the next one', () => {
  const { rerender } = render(<AutoSizeImage testID="picture" uri={picture('one')} />);
  expect(screen.getByTestId('picture')).toHaveStyle({ aspectRatio: 1.5 });
  fireEvent(screen.getByTestId('picture'), 'load', { nativeEvent: { source: { width: 200, height: 400 } } });
  expect(screen.getByTestId('picture')).toHaveStyle({ aspectRatio: 0.5 });
  // Android reports the size again whenever it draws the image in another size.
  fireEvent(screen.getByTestId('picture'), 'load', { nativeEvent: { source: { width: 101, height: 200 } } });
  expect(screen.getByTestId('picture')).toHaveStyle({ aspectRatio: 0.5 });
  // If width and height are set, phones would use the aspect ratio instead of the height.
  rerender(<AutoSizeImage testID="picture" uri={picture('one')} style={{ width: 80, height: 100 }} />);
  expect(screen.getByTestId('picture')).not.toHaveStyle({ aspectRatio: 0.5 });

  jest.spyOn(console, 'error').mockImplementation();
  fireEvent(screen.getByTestId('picture'), 'error', { nativeEvent: { error: 'gone' } });
  expect(shown()).toContain('loading-square');
  rerender(<AutoSizeImage testID="picture" uri={picture('two')} />);
  expect(shown()).toContain('two.svg');
});

test("a late report about the loading image doesn't change the shape of the next image", () => {
  const { rerender } = render(<AutoSizeImage testID="picture" />);
  rerender(<AutoSizeImage testID="picture" uri={picture('wide')} />);
  fireEvent(screen.getByTestId('picture'), 'load', { nativeEvent: { source: { width: 150, height: 150 } } });
  fireEvent(screen.getByTestId('picture'), 'load', { nativeEvent: { source: { width: 400, height: 100 } } });
  expect(screen.getByTestId('picture')).toHaveStyle({ aspectRatio: 4 });
});

test('a failed image is loaded again, less and less often, until it is no longer shown', async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockImplementation();
  const ask = jest.spyOn(Image, 'prefetch').mockResolvedValue(false);
  const pass = (seconds: number) => act(() => jest.advanceTimersByTimeAsync(1000 * seconds));
  const lose = () => fireEvent(screen.getByTestId('picture'), 'error', { nativeEvent: { error: 'gone' } });
  try {
    const { rerender, unmount } = render(<AutoSizeImage testID="picture" uri={picture('one')} />);
    lose();
    await pass(14);
    expect(ask).not.toHaveBeenCalled();
    await pass(3600);
    expect(ask.mock.calls.length).toBeLessThan(10);
    expect(shown()).toContain('loading-square');

    rerender(<AutoSizeImage testID="picture" uri={picture('two')} />);
    lose();
    ask.mockClear().mockResolvedValue(true);
    await pass(15);
    expect(shown()).toContain('two.svg');

    lose();
    unmount();
    await pass(3600);
    expect(ask.mock.calls).toEqual([[expect.stringContaining('two.svg')]]);
  } finally {
    jest.useRealTimers();
    jest.restoreAllMocks();
  }
});

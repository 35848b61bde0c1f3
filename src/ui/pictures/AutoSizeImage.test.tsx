import { fireEvent, render, screen } from '@testing-library/react-native';
import { AutoSizeImage } from './AutoSizeImage';

const picture = (name: string) => `https://media.kelvara.example/${name}.svg`;
const shown = () => JSON.stringify(screen.getByTestId('picture').props.source);

test('a picture has its own shape; the loading picture stands in for a broken one, but not for the next', () => {
  const { rerender } = render(<AutoSizeImage testID="picture" uri={picture('one')} />);
  expect(screen.getByTestId('picture')).toHaveStyle({ aspectRatio: 1.5 });
  fireEvent(screen.getByTestId('picture'), 'load', { nativeEvent: { source: { width: 200, height: 400 } } });
  expect(screen.getByTestId('picture')).toHaveStyle({ aspectRatio: 0.5 });

  jest.spyOn(console, 'error').mockImplementation();
  fireEvent(screen.getByTestId('picture'), 'error', { nativeEvent: { error: 'gone' } });
  expect(shown()).toContain('loading-square');
  rerender(<AutoSizeImage testID="picture" uri={picture('two')} />);
  expect(shown()).toContain('two.svg');
});

import { fireEvent, render, screen } from '@testing-library/react-native';
import { Dimensions, Text } from 'react-native';
import { Carousel } from './Carousel';

test('behind the last page comes the first, and before the first the last', () => {
  const turns: string[] = [];
  const pages = ['one', 'two', 'three'];
  render(
    <Carousel
      testID="pages"
      label="Numbers"
      interval={5000}
      pages={pages}
      renderPage={(page) => <Text>{page}</Text>}
      onTurn={(index) => turns.push(pages[index] ?? 'none')}
    />,
  );
  const { width } = Dimensions.get('window');
  // A copy of the last page stands at 0, the first page at 1.
  for (const place of [1, 1.3, 1.6, 2, 3, 4, 0]) {
    fireEvent.scroll(screen.getByTestId('pages'), { nativeEvent: { contentOffset: { x: place * width } } });
  }
  expect(turns).toEqual(['two', 'three', 'one', 'three']);
});

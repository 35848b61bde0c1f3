import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Guard } from './Guard';

test('what cannot be drawn leaves the rest alone, and is tried again when it changes or the shopper wants it', () => {
  const logged = jest.spyOn(console, 'error').mockImplementation();
  let isBroken = true;
  const Block = () => {
    if (isBroken) throw new TypeError('slots.map is not a function');
    return <Text>Offers</Text>;
  };
  const page = () => (
    <>
      <Guard>
        <Block />
      </Guard>
      <Guard fallback={(retry) => <Text onPress={retry}>Try again</Text>}>
        <Block />
      </Guard>
      <Text>The rest</Text>
    </>
  );
  const { rerender } = render(page());
  screen.getByText('The rest');
  isBroken = false;
  fireEvent.press(screen.getByText('Try again'));
  expect(screen.getAllByText('Offers')).toHaveLength(1);
  rerender(page());
  expect(screen.getAllByText('Offers')).toHaveLength(2);
  logged.mockRestore();
});

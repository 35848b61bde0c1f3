import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { ErrorBoundary } from './ErrorBoundary';
import { Overlay, OverlayHost } from './Overlay';

beforeEach(() => void jest.spyOn(console, 'error').mockImplementation());
afterEach(() => jest.restoreAllMocks());

test('if a sheet fails to render, the screen stays as it is, and the shopper can retry', () => {
  let isBroken = true;
  const Coupons = () => {
    if (isBroken) throw new TypeError('coupons.map is not a function');
    return <Text>Coupons</Text>;
  };
  render(
    <OverlayHost>
      <Text>The screen</Text>
      <Overlay label="Coupons">
        <Coupons />
      </Overlay>
    </OverlayHost>,
  );
  screen.getByText('The screen', { includeHiddenElements: true });
  isBroken = false;
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  screen.getByText('Coupons');
});

test('if a part of a screen fails to render, the rest stays, and a change or a tap retries it', () => {
  let isBroken = true;
  const Block = () => {
    if (isBroken) throw new TypeError('slots.map is not a function');
    return <Text>Offers</Text>;
  };
  const page = () => (
    <>
      <ErrorBoundary>
        <Block />
      </ErrorBoundary>
      <ErrorBoundary fallback={(retry) => <Text onPress={retry}>Try again</Text>}>
        <Block />
      </ErrorBoundary>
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
});

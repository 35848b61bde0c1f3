import { act, render, screen } from '@testing-library/react-native';
import { type HostInstance, TextInput, View } from 'react-native';
import { readStoredValue } from '@/services/storage';
import { Overlay, OverlayHost } from '@/ui/views/Overlay';
import { resetAppAndSandbox } from '../../../../../jest/app';
import { LookButton } from './LookButton';

beforeEach(resetAppAndSandbox);

test('the tip appears only while no overlay covers the page and the shopper is not typing', async () => {
  jest.spyOn(View.prototype, 'measure').mockImplementation((callback) => callback(0, 0, 140, 44, 242, 714));
  const page = (isCovered: boolean) => (
    <OverlayHost>
      {isCovered && <Overlay label="Choose your location">{null}</Overlay>}
      <LookButton isAtTop onOpen={() => {}} />
    </OverlayHost>
  );
  render(page(true));
  await act(() => readStoredValue('stl_tooltip'));
  expect(screen.queryByText('GOT IT')).toBeNull();
  const field = jest.spyOn(TextInput.State, 'currentlyFocusedInput').mockReturnValue({} as HostInstance);
  screen.rerender(page(false));
  await act(() => readStoredValue('stl_tooltip'));
  expect(screen.queryByText('GOT IT')).toBeNull();
  field.mockRestore();
  screen.rerender(page(true));
  screen.rerender(page(false));
  await screen.findByText('GOT IT');
});

import { fireEvent, screen } from '@testing-library/react-native';
import { navigationRef } from '@/services/navigation/navigation';
import { getSignInSignUpReducer } from '@/services/session/signInOverlay';
import { freshStart } from '../../../../jest/app';
import { openRoute } from '../../../../jest/route';
import Menu from './Menu';

beforeEach(freshStart);

test('a guest signs in before they see orders', async () => {
  const { store } = await openRoute('Menu', {}, Menu);
  fireEvent.press(screen.getByRole('button', { name: 'Order History' }));
  expect(getSignInSignUpReducer(store.getState()).openSignUp).toBe(true);
  expect(navigationRef.getCurrentRoute()?.name).toBe('Menu');
});

import { fireEvent, screen } from '@testing-library/react-native';
import { navigationRef } from '@/app/navigation/navigation';
import { getSignInSignUpReducer } from '@/features/auth/state/signInOverlay';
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

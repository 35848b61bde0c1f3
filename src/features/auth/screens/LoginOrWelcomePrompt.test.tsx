import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { SESSION } from '@/config/actionTypes';
import { userRequestSuccess } from '@/services/session/user';
import { resetAppAndSandbox, setStoredValues, startApp } from '../../../../jest/app';
import { showWelcomePrompt } from '../state/loginPrompt';
import { LoginOrWelcomePrompt } from './LoginOrWelcomePrompt';

function openPrompt(isMember = false) {
  const { store } = startApp();
  render(
    <Provider store={store}>
      <LoginOrWelcomePrompt route={{ name: 'UberHome' }} isSubscribedMember={isMember} />
    </Provider>,
  );
  return store;
}

beforeEach(resetAppAndSandbox);
afterEach(() => jest.useRealTimers());

test('a closed sign-in invitation comes back after the shopper has signed in and out', async () => {
  const store = openPrompt();
  expect(screen.toJSON()).toBeNull();
  fireEvent.press(await screen.findByRole('button', { name: 'Close' }));
  expect(screen.toJSON()).toBeNull();
  act(() => void store.dispatch(showWelcomePrompt({})));
  // Afterwards the store holds the same prompt as when the invitation was closed.
  act(() => void store.dispatch({ type: SESSION.ENDED }));
  fireEvent.press(screen.getByRole('button', { name: 'Login' }));
  expect(store.getState()).toMatchObject({
    loginSource: { source: 'UberHome' },
    signInSignUpReducer: { openSignUp: true },
  });
});

test('a shopper who has just signed in sees a welcome for three seconds', async () => {
  const store = openPrompt(true);
  await screen.findByText('Login');
  jest.useFakeTimers();
  setStoredValues({ loggedIn_access_token: 'a' });
  await act(async () => {
    store.dispatch(userRequestSuccess({ customerPK: '1', firstName: 'Asha' }));
    store.dispatch(showWelcomePrompt({ showWelcomePrompt: true }));
  });
  expect(screen.getByText('Welcome  Asha', { normalizer: String })).toBeVisible();
  // The sentence would be incomplete without the badge.
  fireEvent(screen.getByLabelText('Member'), 'load', { nativeEvent: { source: { width: 100, height: 16 } } });
  expect(screen.getByText("Welcome  Asha. You're an", { normalizer: String })).toBeVisible();
  act(() => jest.advanceTimersByTime(2900));
  expect(screen.getByLabelText('Member')).toBeVisible();
  act(() => jest.advanceTimersByTime(100));
  expect(screen.toJSON()).toBeNull();
});

import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { LayerHost } from '@/ui/views/Layer';
import { freshStart, received, startApp } from '../../../../jest/app';
import { mobileLoginFailure, openMobileEmailOtpVerify } from '../state/mobileLogin';
import { toggleSignUp } from '../state/signInOverlay';
import { LoginModal } from './LoginModal';

const LIMIT = 'MOBILE_LOGIN_RESEND_OTP_REQUEST_LIMIT_EXCEEDED';
const attemptsExceeded = /^You've exceeded the number/;
const refused = () => mobileLoginFailure({ res: { status: 'failure', message: LIMIT } });
const sent = { signInMobile: '+919000000001', message: 'MOBILE_NUMBER_VERIFY_OTP_SENT' };

const PHONE = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 47, bottom: 34, left: 0, right: 0 },
};

function open() {
  const app = startApp();
  render(
    <Provider store={app.store}>
      <SafeAreaProvider initialMetrics={PHONE}>
        <LayerHost>
          <LoginModal />
        </LayerHost>
      </SafeAreaProvider>
    </Provider>,
  );
  return {
    ...app,
    dispatch: (action: Parameters<typeof app.store.dispatch>[0]) => act(() => app.store.dispatch(action)),
  };
}

const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
const resend = () => screen.queryByText("Didn't get it? resend");

beforeEach(freshStart);
afterEach(() => jest.useRealTimers());

test('a number that is sent twice in haste gets one code, which its fifth digit submits once', async () => {
  const { dispatch } = open();
  dispatch(toggleSignUp());
  type('Mobile Number', '+91 90000 00001');
  const proceed = screen.getByRole('button', { name: 'Continue' });
  fireEvent.press(proceed);
  fireEvent.press(proceed);
  fireEvent(screen.getByLabelText('Mobile Number'), 'submitEditing');
  await screen.findByText('sent to +919000000001');
  expect(await received('/sendOTP')).toHaveLength(1);

  type('Verify with OTP', '1111');
  type('Verify with OTP', '11111');
  type('Verify with OTP', '11111');
  type('Verify with OTP', '11112');
  await screen.findByText('Please enter the correct 5-digit verification code to continue');
  expect(await received('/verifyMobileOTP')).toHaveLength(1);

  // Typing on after a full code begins the next one.
  type('Verify with OTP', '111112');
  expect(screen.queryByRole('alert')).toBeNull();
  type('Verify with OTP', '22222');
  await screen.findByRole('alert');
  const codes = (await received('/verifyMobileOTP')).map(({ body }) => JSON.parse(body).mobileOTP);
  expect(codes).toEqual(['11111', '22222']);
});

test('another code can be asked for once the countdown is over, and starts it anew', () => {
  jest.useFakeTimers();
  const { dispatch } = open();
  dispatch(openMobileEmailOtpVerify({ ...sent, resendExpiryCounterInSeconds: 65 }));
  expect(screen.getByText("We've sent your code. Try again in 01:05")).toBeVisible();
  act(() => jest.advanceTimersByTime(65500));
  expect(screen.getByText(/ 00:00$/)).toBeVisible();
  expect(resend()).toBeNull();
  act(() => jest.advanceTimersByTime(1000));
  expect(resend()).toBeVisible();

  dispatch(openMobileEmailOtpVerify({ ...sent, resendOtp: true }));
  expect(screen.getByText("We've re-sent your code. please try again in 00:30")).toBeVisible();
  expect(resend()).toBeNull();
});

test('a message has its own full time, whatever came before it', () => {
  jest.useFakeTimers();
  const { dispatch } = open();
  dispatch(toggleSignUp());
  dispatch(refused());
  act(() => jest.advanceTimersByTime(4000));
  dispatch(refused());
  act(() => jest.advanceTimersByTime(4000));
  expect(screen.getByText(attemptsExceeded)).toBeVisible();
  act(() => jest.advanceTimersByTime(1000));
  expect(screen.queryByText(attemptsExceeded)).toBeNull();
});

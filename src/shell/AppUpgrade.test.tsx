import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { toSandboxUrlIfNeeded } from '@/platform/hosts';
import { AlertManager } from '../services/alerts/alertManager';
import AppUpgrade from './AppUpgrade';

const url = 'https://apps.example/store/auralis';

function pressUpdate() {
  render(<AppUpgrade configData={{ message: 'Time for a new version.', url }} />);
  fireEvent.press(screen.getByRole('button', { name: 'UPDATE' }));
}

afterEach(() => {
  jest.restoreAllMocks();
  AlertManager.hide();
});

test('the UPDATE button opens the page in the app store', async () => {
  jest.spyOn(Linking, 'canOpenURL').mockResolvedValue(true);
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  pressUpdate();
  await waitFor(() => expect(open).toHaveBeenCalledWith(toSandboxUrlIfNeeded(url)));
});

test.each([
  ['no app on the phone can open it', () => Promise.resolve(false), 'Cannot open this URL'],
  [
    'the phone reports an error',
    () => Promise.reject(new Error()),
    'Cannot open this URL, please go and update your app',
  ],
])('if %s, the UPDATE button shows an error', async (_, canOpenUrl, text) => {
  jest.spyOn(Linking, 'canOpenURL').mockImplementation(canOpenUrl);
  pressUpdate();
  await waitFor(() =>
    expect(AlertManager.getAlertState().currentAlert).toMatchObject({ title: 'Error', message: text }),
  );
});

test('without the URL of the app store, there is no button', () => {
  render(<AppUpgrade configData={{ message: 'Back soon.', url: '' }} />);
  screen.getByText('Back soon.');
  expect(screen.queryByRole('button')).toBeNull();
});

/** The app's icon on the phone's home screen. Null stands for the normal one. */
import { getAppIconName, setAlternateAppIcon, supportsAlternateIcons } from 'expo-alternate-app-icons';
import { AppState, Platform } from 'react-native';

interface AppIcons {
  getIcon(): Promise<string | null>;
  setIcon(name: string | null): Promise<void>;
}

const appLeft = () =>
  new Promise<void>((resolve) => {
    const listener = AppState.addEventListener('change', (state) => {
      if (state !== 'background') return;
      listener.remove();
      resolve();
    });
  });

/** Missing on a phone that has but one icon. */
export const AppIconManager: AppIcons | undefined = supportsAlternateIcons
  ? {
      getIcon: async () => getAppIconName(),
      setIcon: async (name) => {
        // Android closes an app whose icon changes.
        if (Platform.OS === 'android') await appLeft();
        await setAlternateAppIcon(name);
      },
    }
  : undefined;

/** The app's icon on the phone's home screen. Null stands for the normal one. */
import { getAppIconName, setAlternateAppIcon, supportsAlternateIcons } from 'expo-alternate-app-icons';
import { Platform } from 'react-native';
import { waitUntilAppExit } from '../back';

interface AppIcons {
  getIcon(): Promise<string | null>;
  setIcon(name: string | null): Promise<void>;
}

/** Missing on a phone that has but one icon. */
export const AppIconManager: AppIcons | undefined = supportsAlternateIcons
  ? {
      getIcon: async () => getAppIconName(),
      setIcon: async (name) => {
        // Android closes an app whose icon changes, also while it asks the shopper something or shows a bank's app.
        if (Platform.OS === 'android') await waitUntilAppExit();
        await setAlternateAppIcon(name);
      },
    }
  : undefined;

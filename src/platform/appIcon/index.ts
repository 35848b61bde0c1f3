/** Reads and changes the app's icon on the home screen. */
import { getAppIconName, setAlternateAppIcon, supportsAlternateIcons } from 'expo-alternate-app-icons';
import { Platform } from 'react-native';
import { waitUntilLeavingApp } from '../back';

/** The name `null` stands for the normal icon. */
interface AppIcons {
  getIcon(): Promise<string | null>;
  setIcon(name: string | null): Promise<void>;
}

/** Undefined on phones where the icon can't be changed. */
export const AppIconManager: AppIcons | undefined = supportsAlternateIcons
  ? {
      getIcon: async () => getAppIconName(),
      setIcon: async (name) => {
        // Android closes the app when its icon changes. So wait until the shopper closes the app. Otherwise it could
        // disappear during a payment, for example.
        if (Platform.OS === 'android') await waitUntilLeavingApp();
        await setAlternateAppIcon(name);
      },
    }
  : undefined;

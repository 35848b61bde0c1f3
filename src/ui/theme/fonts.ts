/** Font files for the font names in this shop's theme. */
import { FontDisplay, loadAsync } from 'expo-font';
import { BUILD_CONCEPT } from '@/config/build';
import { logFailure } from '@/platform/log';

const figtree: Record<string, number> = {
  'Figtree-Regular': require('@expo-google-fonts/figtree/400Regular/Figtree_400Regular.ttf'),
  'Figtree-Medium': require('@expo-google-fonts/figtree/500Medium/Figtree_500Medium.ttf'),
  'Figtree-Semibold': require('@expo-google-fonts/figtree/600SemiBold/Figtree_600SemiBold.ttf'),
  'Figtree-Bold': require('@expo-google-fonts/figtree/700Bold/Figtree_700Bold.ttf'),
};
const inter: Record<string, number> = {
  'Inter-Regular': require('@expo-google-fonts/inter/400Regular/Inter_400Regular.ttf'),
  'Inter-Medium': require('@expo-google-fonts/inter/500Medium/Inter_500Medium.ttf'),
  'Inter-Semibold': require('@expo-google-fonts/inter/600SemiBold/Inter_600SemiBold.ttf'),
  'Inter-Bold': require('@expo-google-fonts/inter/700Bold/Inter_700Bold.ttf'),
};

/** Loads the fonts in the background. Nothing waits for them, because the app also works with the system's font. */
export function loadFonts() {
  for (const [name, uri] of Object.entries(BUILD_CONCEPT === 'nesterra' ? inter : figtree)) {
    loadAsync({ [name]: { uri, display: FontDisplay.SWAP } }).catch(() =>
      logFailure(`The font ${name} could not be loaded`),
    );
  }
}

import { useEffect } from 'react';
import { Pressable, Text, View } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { sendClarityScreenName } from '@/services/reports/clarity';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { getConceptSplashLogo } from '@/ui/images/shopImages';
import { createStyles, theme } from '@/ui/theme';
import { Spinner } from '@/ui/views/Spinner';
import type { RootState } from './store/reducers';

interface Props {
  configState: RootState['configReducer'];
  /** Whether the app knows if this build is still supported, or has failed to find out. */
  isVersionChecked: boolean;
  handleRetry: () => void;
}

const { palette } = theme;
const isTorvo = BUILD_CONCEPT === 'torvo';

/** Background colour for the splash logo. */
export const splashBackground = isTorvo ? palette.primary.main : palette.background.white;

/**
 * Screen that is shown while the app starts, until the configuration has been checked. If the configuration can't be
 * loaded, the shopper can try again.
 */
export function SplashScreen({ configState, isVersionChecked, handleRetry }: Props) {
  // Without a dependency list, because session recordings expect the name at every render.
  useEffect(() => sendClarityScreenName('SplashScreen'));
  return (
    <View style={styles.screen}>
      <RemoteImage source={getConceptSplashLogo()} alt={BUILD_CONCEPT} style={styles.logo} fit="contain" />
      <View style={styles.belowLogo}>
        {!isVersionChecked && <Spinner color={isTorvo ? palette.background.white : palette.primary.main} />}
        {isVersionChecked && configState.error && (
          <Pressable style={styles.button} onPress={handleRetry} accessibilityRole="button">
            <Text style={styles.label}> TRY AGAIN </Text>
          </Pressable>
        )}
      </View>
    </View>
  );
}

const styles = createStyles(({ typography }) => ({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: splashBackground },
  // The same size as on the phone's launch screen and the browser's loading page, which this screen replaces.
  logo: { width: 200, height: 200, maxWidth: '90%', maxHeight: '90%' },
  belowLogo: { position: 'absolute', bottom: '10%' },
  button: {
    minWidth: 120,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.background.white,
    borderRadius: 4,
    boxShadow: '0 2px 6px #00000033',
  },
  label: { fontFamily: typography.fontFamilySemibold, fontSize: 14, color: palette.primary.main },
}));

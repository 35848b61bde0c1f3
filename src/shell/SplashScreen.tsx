/** Stands until the configuration has been judged; offers another try when it could not be had. */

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
  ischeckversion: boolean;
  handleRetry: () => void;
}

const { palette } = theme;
const isTorvo = BUILD_CONCEPT === 'torvo';

/** What the splash logo is drawn for. */
export const splashGround = isTorvo ? palette.primary.main : palette.background.white;

export function SplashScreen({ configState, ischeckversion, handleRetry }: Props) {
  useEffect(() => sendClarityScreenName('SplashScreen'));
  return (
    <View style={styles.screen}>
      <RemoteImage source={getConceptSplashLogo()} alt={BUILD_CONCEPT} style={styles.logo} fit="contain" />
      <View style={styles.below}>
        {!ischeckversion && <Spinner color={isTorvo ? palette.background.white : palette.primary.main} />}
        {ischeckversion && configState.error && (
          <Pressable style={styles.button} onPress={handleRetry} accessibilityRole="button">
            <Text style={styles.label}> TRY AGAIN </Text>
          </Pressable>
        )}
      </View>
    </View>
  );
}

const styles = createStyles(({ typography }) => ({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: splashGround },
  // As large as on the phone's own launch screen and in the browser's page, which it takes over from.
  logo: { width: 200, height: 200, maxWidth: '90%', maxHeight: '90%' },
  below: { position: 'absolute', bottom: '10%' },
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

/** Stands until the configuration has been judged; offers another try when it could not be had. */
import { Image } from 'expo-image';
import { ActivityIndicator, Pressable, Text, View } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { sendClarityScreenName } from '@/features/analytics/api/clarity';
import { getConceptSplashLogo } from '@/ui/pictures';
import { createStyles, theme } from '@/ui/theme';
import type { RootState } from '../store/reducers';

interface Props {
  configState: RootState['configReducer'];
  ischeckversion: boolean;
  handleRetry: () => void;
}

export function SplashScreen({ configState, ischeckversion, handleRetry }: Props) {
  sendClarityScreenName('SplashScreen');
  return (
    <View style={styles.screen}>
      <Image source={getConceptSplashLogo(BUILD_CONCEPT)} style={styles.logo} contentFit="contain" />
      <View style={styles.below}>
        {!ischeckversion && <ActivityIndicator size="large" color={theme.palette.primary.main} />}
        {ischeckversion && configState.error && (
          <Pressable style={styles.button} onPress={handleRetry} accessibilityRole="button">
            <Text style={styles.label}> TRY AGAIN </Text>
          </Pressable>
        )}
      </View>
    </View>
  );
}

const styles = createStyles(({ concept, palette, typography }) => ({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: concept === 'torvo' ? palette.primary.main : palette.background.white,
  },
  logo: { width: '60%', height: 120, maxWidth: '90%', maxHeight: '90%' },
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

import { Pressable } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import type { PerConcept } from '@/config/settings';
import { goHome } from '@/services/navigation/leaveScreen';
import type { ScreenNavigation } from '@/services/navigation/routes';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { getConceptLogo } from '@/ui/images/shopImages';
import { createStyles } from '@/ui/theme';
import { HeaderTitle } from './HeaderTitle';

const LOGO_SIZES: PerConcept<{ width: number; height: number }> = {
  torvo: { width: 90, height: 22 },
  auralis: { width: 88, height: 28 },
  pemmi: { width: 110, height: 24 },
  nesterra: { width: 180, height: 28 },
};

/** On the home screen, Torvo's logo is slightly taller. */
const HOME_LOGO_SIZES = { ...LOGO_SIZES, torvo: { width: 90, height: 24 } };

interface Props {
  navigation: ScreenNavigation;
  /** Text that is shown instead of the logo. */
  title?: string;
  isHomeScreen?: boolean;
}

/** Shows the shop's logo or a title. A tap opens the home screen. */
export function HomeLink({ navigation, title, isHomeScreen }: Props) {
  return (
    <Pressable
      testID="header_logo_click"
      accessibilityRole="button"
      accessibilityLabel={title ?? 'Home page'}
      onPress={() => goHome(navigation)}
      style={styles.link}
    >
      {title ? (
        <HeaderTitle testID="header_favourites">{title}</HeaderTitle>
      ) : (
        <RemoteImage
          testID="header_logo_icon"
          source={getConceptLogo()}
          style={[styles.logo, (isHomeScreen ? HOME_LOGO_SIZES : LOGO_SIZES)[BUILD_CONCEPT]]}
          fit="contain"
          position="left"
        />
      )}
    </Pressable>
  );
}

const styles = createStyles(() => ({
  link: { flexShrink: 1, minWidth: 44, minHeight: 44, justifyContent: 'center' },
  logo: { maxWidth: '100%' },
}));

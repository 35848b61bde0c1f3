import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BUILD_CONCEPT } from '@/config/build';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { getConceptLogo } from '@/ui/images/shopImages';
import { createStyles } from '@/ui/theme';
import { BrandBackground } from '@/ui/views/BrandBackground';
import { IconButton } from '@/ui/views/IconButton';
import { OverlayScrollView } from '@/ui/views/OverlayScrollView';

interface Props {
  title: string;
  description?: string;
  /** Button in the upper right corner that closes or skips the step. */
  exitButton: ReactNode;
  testID?: string;
  titleTestID?: string;
  children: ReactNode;
}

interface CloseButtonProps {
  onPress: () => void;
  iconTestID?: string;
}

export const CloseButton = ({ onPress, iconTestID = 'cross_icon_image' }: CloseButtonProps) => (
  <View style={styles.cross}>
    <IconButton
      icon="close"
      label="Close"
      onPress={onPress}
      testID="cross_icon_click"
      iconTestID={iconTestID}
    />
  </View>
);

/** Layout of each sign-in step: a bar with the shop's logo, then a title and the step's form. */
export function SignInStep({ title, description, exitButton, testID, titleTestID, children }: Props) {
  const { top } = useSafeAreaInsets();
  return (
    <>
      <BrandBackground style={[styles.band, { paddingTop: top }]}>
        <RemoteImage
          source={getConceptLogo()}
          alt={BUILD_CONCEPT}
          style={styles.logo}
          fit="contain"
          position="left"
        />
        {exitButton}
      </BrandBackground>
      <OverlayScrollView testID={testID} contentContainerStyle={styles.content}>
        <View style={styles.heading}>
          <Text testID={titleTestID} style={styles.title} accessibilityRole="header">
            {title}
          </Text>
          {description && (
            <Text testID="participating_brands_text" style={styles.description}>
              {description}
            </Text>
          )}
        </View>
        {children}
      </OverlayScrollView>
    </>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  band: {
    minHeight: 64,
    paddingHorizontal: 24,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  // Aligns the icon, not its larger touch area, with the right edge of the text.
  cross: { marginRight: -11 },
  logo: { width: 120, height: 30, marginVertical: 17 },
  content: { padding: 24, gap: 20 },
  heading: { gap: 8 },
  title: { ...typography.h4, color: palette.text.primary },
  description: {
    fontFamily: typography.fontFamily,
    fontSize: 15,
    lineHeight: 22,
    color: palette.text.link,
  },
}));

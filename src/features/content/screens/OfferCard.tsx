import { Pressable, Text, View } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { isNesterraConcept } from '@/config/shops';
import { createStyles } from '@/ui/theme';
import { textColorOnBrand } from '@/ui/theme/brand';
import { CountdownTimer } from './CountdownTimer';

/** Whether offers show how much time is left. In one shop, they don't. */
export const areCountdownsEnabled = !isNesterraConcept(BUILD_CONCEPT);

const CORNER_RADIUS = 12;

interface Offer {
  title?: string;
  text?: string;
  endDate?: string;
  testIDs?: { title?: string; text?: string; countdown?: string; plus?: string };
}

/** Texts of an offer. Long texts are cut off after one or two lines, unless `isFullText` is set. */
export const OfferText = ({
  title,
  text,
  endDate,
  testIDs,
  isFullText,
}: Offer & { isFullText?: boolean }) => (
  <>
    <Text testID={testIDs?.title} style={styles.title} numberOfLines={isFullText ? undefined : 1}>
      {title}
    </Text>
    <Text testID={testIDs?.text} style={styles.text} numberOfLines={isFullText ? undefined : 2}>
      {text}
    </Text>
    {areCountdownsEnabled && !!endDate && (
      <View testID={testIDs?.countdown}>
        <CountdownTimer endDate={endDate} />
      </View>
    )}
  </>
);

/** Card with the beginning of an offer's text. A tap opens the whole offer. */
export const OfferCard = ({ onPress, ...offer }: Offer & { onPress: () => void }) => (
  <Pressable
    accessibilityRole="button"
    onPress={onPress}
    style={({ pressed }) => [styles.card, pressed && styles.pressed]}
  >
    <OfferText {...offer} />
    <Text testID={offer.testIDs?.plus} style={styles.more} aria-hidden>
      +
    </Text>
  </Pressable>
);

const styles = createStyles(({ palette, typography, texts }) => ({
  card: {
    flexGrow: 1,
    paddingHorizontal: 16,
    paddingVertical: 14,
    gap: 4,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: CORNER_RADIUS,
    borderColor: palette.primary.main,
  },
  pressed: { opacity: 0.7 },
  title: texts.title,
  text: texts.body,
  more: {
    position: 'absolute',
    // These offsets make the corner cover the border of the card.
    right: -1,
    bottom: -1,
    width: 30,
    borderTopLeftRadius: CORNER_RADIUS,
    borderBottomRightRadius: CORNER_RADIUS,
    overflow: 'hidden',
    textAlign: 'center',
    fontFamily: typography.fontFamilyMedium,
    fontSize: 22,
    lineHeight: 30,
    color: textColorOnBrand,
    backgroundColor: palette.primary.main,
  },
}));

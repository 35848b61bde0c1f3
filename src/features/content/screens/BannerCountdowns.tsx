import { Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { type CountdownProps, useTimeLeft } from './timeLeft';

/** Countdown on a banner. During the first second, it shows dashes instead of numbers. */
export function OfferCountdown({
  shortTitle = 'OFFER ENDS IN',
  ...countdown
}: CountdownProps & { shortTitle?: string }) {
  const { isTicking, clockParts } = useTimeLeft(countdown);
  return (
    <View style={styles.block} role="timer">
      <Text style={styles.strip} numberOfLines={1}>
        {shortTitle}
      </Text>
      <View style={styles.panel}>
        {['HOURS', 'MINS', 'SECS'].map((label, index) => (
          <View key={label} style={styles.part}>
            {index > 0 && <Text style={styles.dash}>-</Text>}
            <View>
              <Text style={[styles.digits, styles.darkBox]}>{isTicking ? clockParts[index] : '- -'}</Text>
              <Text style={styles.label}>{label}</Text>
            </View>
          </View>
        ))}
      </View>
    </View>
  );
}

/** Countdown on a banner of a shop-in-shop, which is a brand's own shop. */
export function ShopInShopCountdown(countdown: CountdownProps) {
  const { clockParts } = useTimeLeft(countdown);
  return (
    <View style={styles.row} role="timer">
      {['HRS', 'MINS', 'SECS'].map((label, index) => (
        <View key={label}>
          <Text style={[styles.digits, styles.lightBox]}>{clockParts[index]}</Text>
          <Text style={styles.tab}>{label}</Text>
        </View>
      ))}
    </View>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  block: { margin: 16, alignItems: 'center' },
  strip: {
    maxWidth: 168,
    marginBottom: -10,
    paddingHorizontal: 10,
    zIndex: 1,
    borderRadius: 10,
    overflow: 'hidden',
    backgroundColor: palette.primary.timerText ?? '#2D4858',
    color: palette.text.white,
    fontFamily: typography.fontFamilyBold,
    fontSize: 11,
    lineHeight: 20,
    textTransform: 'uppercase',
  },
  panel: {
    flexDirection: 'row',
    paddingHorizontal: 8,
    paddingTop: 16,
    paddingBottom: 6,
    borderRadius: 8,
    backgroundColor: palette.background.white,
  },
  part: { flexDirection: 'row' },
  dash: { width: 12, textAlign: 'center', lineHeight: 36, color: palette.text.primary },
  digits: {
    minWidth: 43,
    borderRadius: 4,
    textAlign: 'center',
    fontFamily: typography.fontFamilyBold,
    fontSize: 18,
    fontVariant: ['tabular-nums'],
  },
  darkBox: {
    lineHeight: 36,
    overflow: 'hidden',
    backgroundColor: palette.primary.timerText ?? '#2D4858',
    color: palette.text.white,
  },
  label: {
    textAlign: 'center',
    fontFamily: typography.fontFamilyMedium,
    fontSize: 10,
    lineHeight: 16,
    color: palette.text.primary,
  },
  row: { width: 175, flexDirection: 'row', justifyContent: 'space-evenly' },
  lightBox: {
    lineHeight: 38,
    overflow: 'hidden',
    backgroundColor: palette.background.white,
    color: palette.text.primary,
  },
  tab: {
    alignSelf: 'center',
    paddingHorizontal: 6,
    borderBottomLeftRadius: 4,
    borderBottomRightRadius: 4,
    overflow: 'hidden',
    backgroundColor: palette.text.primary,
    color: palette.text.white,
    fontFamily: typography.fontFamilySemibold,
    fontSize: 10,
    lineHeight: 16,
  },
}));

/** Names under which the web shop uses this code. */
export { OfferCountdown as KVNTimer, ShopInShopCountdown as KVNSisTimer };

import { useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { navigate } from '@/services/navigation/navigation';
import { reportAnalyticsEvent } from '@/services/reports';
import { createStyles, theme } from '@/ui/theme';
import { brandTint, cornerRadius } from '@/ui/theme/brand';
import { Icon } from '@/ui/views/Icon';
import { IconButton } from '@/ui/views/IconButton';

function openScanner() {
  void reportAnalyticsEvent(
    { eventCategory: 'Missing Sizes', eventAction: 'Scan Clicked', eventLabel: 'Search Page' },
    'missingSizeEvent',
  );
  navigate('/scan/barcode');
}

/**
 * Link to the barcode scanner, for shoppers in a store that doesn't have their size. They scan the product there, and
 * have it delivered to their home.
 */
export function MissingSizeBanner() {
  const [isOpen, setOpen] = useState(false);
  return (
    <View style={styles.block} testID="mobile_search_missingsize_container">
      <View style={styles.row}>
        <Text style={styles.question}>Looking for a missing size in store?</Text>
        <Pressable
          testID="mobile_search_missingsize_btn"
          style={({ pressed }) => [styles.scan, pressed && styles.pressed]}
          onPress={openScanner}
          accessibilityRole="button"
        >
          <Icon name="scan" size={20} color={theme.palette.text.primary} />
          <Text style={styles.question}>Scan</Text>
        </Pressable>
        <View style={{ transform: [{ rotate: isOpen ? '-90deg' : '90deg' }] }}>
          <IconButton
            testID="mobile_search_missingsize_info_btn"
            icon="chevron"
            label={isOpen ? 'Hide details' : 'Show details'}
            onPress={() => setOpen(!isOpen)}
          />
        </View>
      </View>
      {isOpen && (
        <Text style={styles.info} testID="mobile_search_missingsize_info_text">
          {`Are you in a ${BUILD_CONCEPT} store and unable to find your size in a product? Use our scan feature to scan the barcode of the product and get your desired size delivered to your doorstep`}
        </Text>
      )}
    </View>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  block: {
    margin: 16,
    marginBottom: 0,
    padding: 12,
    borderRadius: Math.min(cornerRadius, 12),
    backgroundColor: brandTint,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  question: {
    flexShrink: 1,
    fontFamily: typography.fontFamilyMedium,
    fontSize: 14,
    lineHeight: 20,
    color: palette.text.primary,
  },
  scan: {
    minHeight: 44,
    marginLeft: 'auto',
    paddingHorizontal: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    borderRadius: Math.min(cornerRadius, 22),
    backgroundColor: palette.background.white,
  },
  pressed: { opacity: 0.7 },
  info: {
    paddingTop: 8,
    ...texts.body,
  },
}));

/** Names under which the web shop uses this code. */
export { openScanner as openScannerModal };

/** The loyalty points that a purchase earns, and what they are. */
import { useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { corner } from '@/ui/theme/brand';
import { Icon } from '@/ui/views/Icon';
import { Layer } from '@/ui/views/Layer';
import { productLabels } from '../../state/productLabels';

const { earn, point, points: plural, KVZTooltipTitle, KVZTooltipText } = productLabels;

export function KvzPoints({ points }: { points: number }) {
  const [isExplained, setExplained] = useState(false);
  return (
    <View testID="pdp_details_kvz_points_container">
      <Pressable
        testID="pdp_details_kvz_points_text_touchable"
        accessibilityRole="button"
        accessibilityHint={KVZTooltipTitle}
        onPress={() => setExplained(true)}
        hitSlop={12}
        style={({ pressed }) => [styles.line, pressed && styles.pressed]}
      >
        <Icon name="star" size={16} testID="pdp_details_kvz_points_image" />
        <Text testID="pdp_details_kvz_points_text" style={styles.text}>
          {`${earn} ${points} ${points === 1 ? point : plural}`}
        </Text>
        <Text testID="basket_expand_content_with_question_mark_symbol" style={styles.mark} aria-hidden>
          ?
        </Text>
      </Pressable>
      {isExplained && (
        <Layer label={KVZTooltipTitle} onClose={() => setExplained(false)}>
          <Pressable style={styles.page} onPress={() => setExplained(false)} accessibilityRole="button">
            <View testID="pdp_details_kvz_points_modal" style={styles.box}>
              <Text testID="pdp_details_kvz_points_modal_title" style={styles.title}>
                {KVZTooltipTitle}
              </Text>
              <Text testID="pdp_details_kvz_points_modal_description" style={styles.description}>
                {KVZTooltipText}
              </Text>
            </View>
          </Pressable>
        </Layer>
      )}
    </View>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  pressed: { opacity: 0.6 },
  text: { fontFamily: typography.fontFamily, fontSize: 13, color: palette.text.link },
  mark: {
    width: 18,
    height: 18,
    borderWidth: 1,
    borderRadius: 9,
    borderColor: palette.text.link,
    fontFamily: typography.fontFamilySemibold,
    fontSize: 11,
    lineHeight: 16,
    textAlign: 'center',
    color: palette.text.link,
  },
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
  box: {
    maxWidth: 300,
    padding: 16,
    gap: 8,
    borderRadius: Math.min(corner, 12),
    backgroundColor: palette.background.white,
  },
  title: texts.title,
  description: texts.body,
}));

/** The shopper's last searches, to run them again. */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { Pressable, ScrollView, Text, View } from 'react-native';
import { searchPath } from '@/app/commonUtils/links';
import { getItem } from '@/app/keyValueStorage';
import { BlockTitle } from '@/features/content-blocks/screens/BlockTitle';
import {
  type BlockProps,
  openCmsLink,
  promotionOf,
  reportHomeTap,
  reportPromotion,
} from '@/features/content-blocks/screens/block';
import { createStyles } from '@/ui/theme';
import { corner } from '@/ui/theme/brand';

export function KVNTagsComponent({ component, ...place }: BlockProps) {
  const isFocused = useIsFocused();
  const [terms, setTerms] = useState<readonly string[]>([]);
  const show = useEffectEvent((stored: unknown) => {
    if (!Array.isArray(stored) || stored.length === 0) return setTerms([]);
    setTerms(stored);
    reportPromotion(place.page, promotionOf(place, place.slot.slotId, 1), 'promoView');
  });
  useEffect(() => {
    if (isFocused) void getItem('recentSearches').then(show);
  }, [isFocused]);

  if (terms.length === 0) return null;
  return (
    <View style={styles.block} testID="kvn_tags_component_main_container">
      {component.title && <BlockTitle testID="kvn_tags_component_title">{component.title}</BlockTitle>}
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.chips}
        testID="kvn_tags_component_scroll_container"
      >
        {terms.map((term, index) => (
          <Pressable
            key={term}
            style={({ pressed }) => [styles.chip, pressed && styles.pressed]}
            accessibilityRole="link"
            onPress={() => {
              void reportHomeTap('recentsearch', term, place.slotPosition);
              openCmsLink(searchPath(term));
            }}
            testID={`kvn_tags_component_search_list_item_${index}`}
          >
            <Text style={styles.term} numberOfLines={1}>
              {term}
            </Text>
          </Pressable>
        ))}
      </ScrollView>
    </View>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  block: { paddingVertical: 16 },
  chips: { paddingHorizontal: 16, gap: 8 },
  chip: {
    maxWidth: 240,
    height: 44,
    paddingHorizontal: 16,
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: palette.common.lightSage,
    borderRadius: Math.min(corner, 22),
  },
  pressed: { opacity: 0.7 },
  term: { fontFamily: typography.fontFamilyMedium, fontSize: 14, color: palette.text.primary },
}));

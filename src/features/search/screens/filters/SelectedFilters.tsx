/*
 * Draws a row of chips for the filters that the listing has now, and nothing if there are none.
 * `getFilterChips` delivers each chip together with the filters that would remain without it, so a
 * tap only has to turn those into a path and apply it. No state is kept here: the chips are
 * derived anew from the store's filters in each render.
 */
import { Pressable, ScrollView, Text } from 'react-native';
import { useSelector } from 'react-redux';
import { getFilterData } from '@/features/search/state/filter';
import { getFilterChips, removeAllFilters } from '@/features/search/state/filterChoices';
import { applyListingPath, buildListingPath } from '@/features/search/state/listingPath';
import { createStyles, theme } from '@/ui/theme';
import { cornerRadius } from '@/ui/theme/brand';
import { Icon } from '@/ui/views/Icon';
import { TextButton } from '@/ui/views/TextButton';
import { applyFilters } from './applyFilters';

/** Test ids of the chips for price and discount. The other chips have numbered test ids. */
const RANGE_TEST_IDS = new Map([
  ['price', 'selected_filters_price'],
  ['percentageDiscount', 'selected_filters_discount'],
]);

/** Chips that show the listing's filters. A tap on a chip removes its filter. */
export function SelectedFilters() {
  const filters = useSelector(getFilterData);
  const chips = getFilterChips(filters);
  // An empty row would still take up space through its padding.
  if (chips.length === 0) return null;
  // The chips for price and discount come first. The numbers in the test ids of the other chips start after them.
  const rangeChipCount = chips.filter(({ facet }) => RANGE_TEST_IDS.has(facet)).length;
  // "Clear All" is offered only if there is a chip besides price and discount. With those two
  // alone, each chip is removed by its own tap.
  const hasValueChips = chips.length > rangeChipCount;
  return (
    <ScrollView
      testID="selected_filters_list"
      horizontal
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.row}
    >
      {chips.map(({ label, facet, remainingFilters }, index) => {
        const rangeTestID = RANGE_TEST_IDS.get(facet);
        // With the chips price, red and blue, `rangeChipCount` is 1. So red at index 1 gets the
        // number 0, and blue at index 2 gets 1.
        const testID = rangeTestID ?? `selected_filters_value_${index - rangeChipCount}`;
        // The index is part of the key because values of different facets can have the same label,
        // and React needs unique keys among siblings.
        return (
          <Pressable
            key={`${label}_${index}`}
            testID={`${testID}_click`}
            style={({ pressed }) => [styles.chip, pressed && styles.pressed]}
            onPress={() => applyListingPath(buildListingPath(remainingFilters))}
            accessibilityRole="button"
            accessibilityLabel={`Remove ${label}`}
          >
            <Text
              testID={`${testID}_value`}
              style={[styles.label, facet === 'color_uFilter' && styles.colour]}
              numberOfLines={1}
            >
              {label}
            </Text>
            <Icon
              testID={rangeTestID ? `${testID}_value_crossIcon` : `${testID}_crossIcon`}
              name="close"
              size={14}
              color={theme.palette.text.primary}
            />
          </Pressable>
        );
      })}
      {hasValueChips && (
        <TextButton
          testID="selected_filters_clearAll_click"
          labelTestID="selected_filters_clearAll_text"
          label="Clear All"
          onPress={() => applyFilters(removeAllFilters(filters), 'removed', 'clear all', 'clear all')}
        />
      )}
    </ScrollView>
  );
}

/**
 * The limited width and the shrinking label cut a long text on its single line, so the cross stays
 * visible.
 */
const styles = createStyles(({ palette, texts }) => ({
  row: { alignItems: 'center', gap: 8, paddingHorizontal: 16, paddingTop: 8 },
  chip: {
    maxWidth: 240,
    minHeight: 44,
    paddingHorizontal: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    borderRadius: Math.min(cornerRadius, 22),
    backgroundColor: palette.common.gray95,
  },
  pressed: { opacity: 0.7 },
  label: { flexShrink: 1, ...texts.body },
  colour: { textTransform: 'capitalize' },
}));

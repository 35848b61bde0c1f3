import { Pressable, ScrollView, Text } from 'react-native';
import { useSelector } from 'react-redux';
import { getFilterData } from '@/features/search/state/filter';
import { chipsOf, unnarrowed } from '@/features/search/state/filterChoices';
import { applyListingPath, formAsPath } from '@/features/search/state/listingPath';
import { createStyles, theme } from '@/ui/theme';
import { corner } from '@/ui/theme/brand';
import { Icon } from '@/ui/views/Icon';
import { TextLink } from '@/ui/views/TextLink';
import { narrow } from './applyFilter';

/** A tap takes a filter back. */
export function SelectedFilters() {
  const filter = useSelector(getFilterData);
  const chips = chipsOf(filter);
  if (chips.length === 0) return null;
  return (
    <ScrollView
      testID="selected_filters_list"
      horizontal
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.row}
    >
      {chips.map(({ label, facet, without }, index) => (
        <Pressable
          key={`${label}_${index}`}
          style={({ pressed }) => [styles.chip, pressed && styles.pressed]}
          onPress={() => applyListingPath(formAsPath(without))}
          accessibilityRole="button"
          accessibilityLabel={`Remove ${label}`}
        >
          <Text style={[styles.label, facet === 'color_uFilter' && styles.colour]} numberOfLines={1}>
            {label}
          </Text>
          <Icon name="close" size={14} color={theme.palette.text.primary} />
        </Pressable>
      ))}
      {chips.some(({ facet }) => facet) && (
        <TextLink
          testID="selected_filters_clearAll_click"
          label="Clear All"
          onPress={() => narrow(unnarrowed(filter), 'removed', 'clear all', 'clear all')}
        />
      )}
    </ScrollView>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  row: { alignItems: 'center', gap: 8, paddingHorizontal: 16, paddingTop: 8 },
  chip: {
    maxWidth: 240,
    height: 44,
    paddingHorizontal: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    borderRadius: Math.min(corner, 22),
    backgroundColor: palette.common.gray95,
  },
  pressed: { opacity: 0.7 },
  label: { flexShrink: 1, fontFamily: typography.fontFamily, fontSize: 14, color: palette.text.primary },
  colour: { textTransform: 'capitalize' },
}));

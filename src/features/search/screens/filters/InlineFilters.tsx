/** Filters between the products. What is chosen here waits until it is applied. */
import { useState } from 'react';
import { Pressable, ScrollView, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getFormattedName } from '@/features/search/state/facetNames';
import { type FacetRecord, getUnbxdFormattedInlineFacetList } from '@/features/search/state/facets';
import { getFilterData } from '@/features/search/state/filter';
import { getDiscountRange, formatDiscount, setChosenValues } from '@/features/search/state/filterChoices';
import { applyListingPath, formAsPath } from '@/features/search/state/listingPath';
import { newGaEventTracker } from '@/services/reports';
import { createStyles, theme } from '@/ui/theme';
import { corner } from '@/ui/theme/brand';
import { Button } from '@/ui/views/Button';
import { Icon } from '@/ui/views/Icon';
import { TextLink } from '@/ui/views/TextLink';
import { ActiveFilterDot } from './ActiveFilterDot';
import { usePendingFilters } from './PendingFilters';

const DISCOUNT_FACET = 'percentageDiscount';
const MAX_VALUES = 10;

const getValueNames = ({ facetName, value }: FacetRecord) => {
  const keys = value.map(({ key }) => key);
  return facetName === DISCOUNT_FACET ? keys.reverse() : keys.slice(0, MAX_VALUES);
};

interface Props {
  /** Opens the filter dialog, at a facet's values if one is named. */
  openFilter: (facetName?: string) => void;
}

export function InlineFilters({ openFilter }: Props) {
  const filter = useSelector(getFilterData);
  const facets = useSelector(getUnbxdFormattedInlineFacetList);
  const [tab, setTab] = useState('');
  const [waiting, setWaiting] = usePendingFilters();
  const current = facets.find(({ facetName }) => facetName === tab) ?? facets[0];
  if (!current) return null;

  /** What another answer no longer offers is left out. */
  const touched = facets.filter(({ facetName }) => waiting[facetName]);
  const chosenOf = (facet: string) => waiting[facet] ?? [];

  function choose(facet: string, value: string) {
    const before = chosenOf(facet);
    const rest = before.filter((one) => one !== value);
    const isNew = rest.length === before.length;
    setWaiting({ ...waiting, [facet]: isNew ? [...(facet === DISCOUNT_FACET ? [] : rest), value] : rest });
  }

  function apply() {
    let narrowed = filter;
    for (const { name, facetName } of touched) {
      const values = chosenOf(facetName);
      const [first] = values;
      void newGaEventTracker(
        { eventAction: `filter applied ${name}`, eventLabel: values.join() },
        'applyInlineFilterClick',
      );
      if (facetName !== DISCOUNT_FACET) narrowed = setChosenValues(narrowed, facetName, values);
      else if (first)
        narrowed = { ...narrowed, discount: getDiscountRange(Math.floor(Number(first))).map(String) };
    }
    setWaiting({});
    applyListingPath(formAsPath(narrowed));
  }

  return (
    <View testID="inline-filter-main-container" style={styles.strip}>
      <View testID="inline-filter-header" style={styles.header}>
        <Icon testID="inline-filter-filter-icon" name="filter" color={theme.palette.text.primary} />
        <Text style={styles.title}>Quick filters</Text>
        <TextLink
          testID="inline-filter-all-filters-click"
          labelTestID="inline-filter-all-filters"
          label="All Filters"
          onPress={() => openFilter()}
        />
      </View>
      <View accessibilityRole="tablist">
        <ScrollView
          testID="inline-filter-filter-list"
          style={styles.rows}
          horizontal
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={[styles.row, facets.length > 4 && styles.wholeRow]}
        >
          {facets.map(({ name, facetName }, index) => (
            <Pressable
              key={facetName}
              testID={`inline-filter-filter-${index}`}
              onPress={() => setTab(facetName)}
              accessibilityRole="tab"
              aria-selected={facetName === current.facetName}
              style={[styles.tab, facetName === current.facetName && styles.currentTab]}
            >
              <Text
                testID="inline-filter-filter-name"
                style={facetName === current.facetName ? styles.currentName : styles.name}
              >
                {getFormattedName(name)}
              </Text>
              {chosenOf(facetName).length > 0 && <ActiveFilterDot />}
            </Pressable>
          ))}
        </ScrollView>
      </View>
      {/* The values of another facet are shown from the first. */}
      <ScrollView
        key={current.facetName}
        testID="inline-filter-values-list"
        style={styles.rows}
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.row}
      >
        {getValueNames(current).map((value) => {
          const isChosen = chosenOf(current.facetName).includes(value);
          return (
            <Pressable
              key={value}
              testID="inline-filter-value-item-click"
              onPress={() => choose(current.facetName, value)}
              accessibilityRole="checkbox"
              aria-checked={isChosen}
              style={[styles.chip, isChosen && styles.chosen]}
            >
              <Text
                testID="inline-filter-value-item"
                style={[styles.name, current.facetName === 'color_uFilter' && styles.colour]}
              >
                {current.facetName === DISCOUNT_FACET ? formatDiscount(Number(value)) : value}
              </Text>
            </Pressable>
          );
        })}
        {current.facetName !== DISCOUNT_FACET && current.value.length > MAX_VALUES && (
          <TextLink
            testID="inline-filter-view-more-click"
            labelTestID="inline-filter-view-more"
            label="View more"
            onPress={() => openFilter(current.facetName)}
          />
        )}
      </ScrollView>
      <Button
        testID="inline-filter-apply-filters-click"
        labelTestID="inline-filter-apply-filters"
        label="Apply Filters"
        disabled={touched.every(({ facetName }) => chosenOf(facetName).length === 0)}
        onPress={apply}
      />
    </View>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  strip: { gap: 12, padding: 16, marginBottom: 24, backgroundColor: palette.background.grey1 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { flex: 1, ...texts.title },
  // They scroll from edge to edge.
  rows: { marginHorizontal: -16 },
  row: { alignItems: 'center', gap: 8, paddingHorizontal: 16 },
  wholeRow: { flexGrow: 1, justifyContent: 'space-between' },
  tab: {
    minHeight: 44,
    paddingHorizontal: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    borderBottomWidth: 2,
    borderBottomColor: 'transparent',
  },
  currentTab: { borderBottomColor: palette.primary.main },
  name: texts.body,
  colour: { textTransform: 'capitalize' },
  currentName: { fontFamily: typography.fontFamilyBold, fontSize: 14, color: palette.text.primary },
  chip: {
    minHeight: 44,
    minWidth: 44,
    paddingHorizontal: 14,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: Math.min(corner, 22),
    borderColor: palette.common.lightSage,
    backgroundColor: palette.background.white,
  },
  chosen: { borderWidth: 2, borderColor: palette.primary.main },
}));

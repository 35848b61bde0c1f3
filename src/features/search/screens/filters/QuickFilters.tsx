/*
 * Shows a strip of quick filters: a row of facet tabs, and below it the values of the open tab as
 * chips. Taps on chips change only the pending choices from `usePendingFilters`, while the
 * listing's own filters stay as they are. The apply button folds the pending values into the
 * filters from the store, clears the pending choices and then applies one path built from the
 * result. The discount facet follows its own rules on the way: its order, the number of its chips,
 * the single choice, the label and the conversion to a range all differ from the other facets.
 */
import { useState } from 'react';
import { Pressable, ScrollView, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getFacetLabel } from '@/features/search/state/facetNames';
import { type FacetRecord, getQuickFilterFacets } from '@/features/search/state/facets';
import { getFilterData, type ListingFilters } from '@/features/search/state/filter';
import {
  formatDiscountFilter,
  getDiscountRange,
  setChosenValues,
} from '@/features/search/state/filterChoices';
import { applyListingPath, buildListingPath } from '@/features/search/state/listingPath';
import { reportAnalyticsEvent } from '@/services/reports';
import { createStyles, theme } from '@/ui/theme';
import { cornerRadius } from '@/ui/theme/brand';
import { Button } from '@/ui/views/Button';
import { Icon } from '@/ui/views/Icon';
import { TextButton } from '@/ui/views/TextButton';
import { ActiveFilterDot } from './ActiveFilterDot';
import { usePendingFilters } from './PendingFilters';

/**
 * It is compared with `facetName`, the key of the pending choices, and not with the facet's
 * `name`, which serves for labels and reports.
 */
const DISCOUNT_FACET = 'percentageDiscount';
/**
 * Discounts are exempt from this limit. `hasMoreValues` uses the same number, so "View more"
 * appears exactly when `getQuickFilterValues` has cut the list.
 */
const MAX_VALUES_PER_FACET = 10;

/** Returns the values of a quick filter: all discounts, the highest first, or the first values of another facet. */
const getQuickFilterValues = ({ facetName, value: values }: FacetRecord) => {
  // `map` creates a new array. So `reverse`, which works in place, leaves the facet's value list
  // from the store unchanged.
  const names = values.map(({ key }) => key);
  return facetName === DISCOUNT_FACET ? names.reverse() : names.slice(0, MAX_VALUES_PER_FACET);
};

interface Props {
  /** Opens the filter dialog. If a facet is given, the dialog shows the values of this facet. */
  openFilter: (facetName?: string) => void;
}

/** Returns the listing's filters with other chosen values for a facet. */
function setQuickFilterValues(filters: ListingFilters, facetName: string, values: string[]): ListingFilters {
  if (facetName !== DISCOUNT_FACET) return setChosenValues(filters, facetName, values);
  const [minDiscount] = values;
  // A discount that was tapped twice leaves an empty list, and the filters then pass through
  // unchanged. The text "0" doesn't stop here, because a non-empty string is truthy.
  if (!minDiscount) return filters;
  // A value of "20.5" reaches `getDiscountRange` as 20. The range is stored as texts in a copy, so
  // the filters from the store aren't modified.
  return { ...filters, discount: getDiscountRange(Math.floor(Number(minDiscount))).map(String) };
}

interface FacetTabProps {
  facet: FacetRecord;
  /**
   * Position in the row, used only to number the test id.
   */
  index: number;
  isOpen: boolean;
  /**
   * Refers to the pending choices, not to the filters that the listing already has.
   */
  hasChosenValues: boolean;
  onPress: () => void;
}

/**
 * The tab keeps no state of its own. `QuickFilters` decides which tab is open, and a press only
 * calls back.
 */
const FacetTab = ({ facet, index, isOpen, hasChosenValues, onPress }: FacetTabProps) => (
  <Pressable
    testID={`inline-filter-filter-${index}`}
    onPress={onPress}
    accessibilityRole="tab"
    aria-selected={isOpen}
    style={[styles.tab, isOpen && styles.openTab]}
  >
    <Text testID="inline-filter-filter-name" style={isOpen ? styles.openTabName : styles.name}>
      {getFacetLabel(facet.name)}
    </Text>
    {hasChosenValues && <ActiveFilterDot />}
  </Pressable>
);

interface ValueChipProps {
  facetName: string;
  /**
   * Key of the value as the facet delivers it. A discount is formatted for display only, so the
   * pending choices still hold the key.
   */
  value: string;
  isChosen: boolean;
  onPress: () => void;
}

/**
 * Colours are capitalised by a style alone, so the stored and reported value keeps its spelling.
 */
const ValueChip = ({ facetName, value, isChosen, onPress }: ValueChipProps) => (
  <Pressable
    testID="inline-filter-value-item-click"
    onPress={onPress}
    accessibilityRole="checkbox"
    aria-checked={isChosen}
    style={[styles.chip, isChosen && styles.chosen]}
  >
    <Text
      testID="inline-filter-value-item"
      style={[styles.name, facetName === 'color_uFilter' && styles.colour]}
    >
      {facetName === DISCOUNT_FACET ? formatDiscountFilter(Number(value)) : value}
    </Text>
  </Pressable>
);

/** Quick filters between the products of a listing. They take effect when the shopper taps "Apply Filters". */
export function QuickFilters({ openFilter }: Props) {
  const filters = useSelector(getFilterData);
  const facets = useSelector(getQuickFilterFacets);
  const [openTab, setOpenTab] = useState('');
  const [pendingFilters, setPendingFilters] = usePendingFilters();
  // If no facet has the name in `openTab`, for example because a new response dropped that facet,
  // the first facet is shown instead.
  const openFacet = facets.find(({ facetName }) => facetName === openTab) ?? facets[0];
  // Without facets nothing is drawn. This return must stay below the hooks, because React needs
  // the same hooks to run in every render.
  if (!openFacet) return null;

  const getPendingValues = (facetName: string) => pendingFilters[facetName] ?? [];
  // The shopper may have chosen values of a facet that the latest response no longer contains. They are ignored.
  const pendingFacets = facets.filter(({ facetName }) => pendingFilters[facetName]);
  // An empty list is truthy, so a facet whose values were all taken back stays in `pendingFacets`.
  // The length check keeps the apply button disabled if only such facets are left.
  const hasPendingValues = pendingFacets.some(({ facetName }) => getPendingValues(facetName).length > 0);

  function togglePendingValue(facetName: string, value: string) {
    const values = getPendingValues(facetName);
    const isChosen = values.includes(value);
    const otherValues = values.filter((other) => other !== value);
    // The shopper can choose only one discount, so a new one replaces the previous one.
    const keptValues = facetName === DISCOUNT_FACET ? [] : otherValues;
    // With "red" and "blue" chosen, a tap on "red" leaves "blue". With the discount "30" chosen, a
    // tap on "40" leaves only "40", and a second tap on "40" leaves an empty list.
    setPendingFilters({
      ...pendingFilters,
      [facetName]: isChosen ? otherValues : [...keptValues, value],
    });
  }

  function applyPendingFilters() {
    // Each round builds on the result of the previous one, so the values of several facets end up
    // in a single path.
    let newFilters = filters;
    for (const { name, facetName } of pendingFacets) {
      const values = getPendingValues(facetName);
      // The report isn't awaited, so it doesn't delay the filters. The values "red" and "blue" are
      // reported as "red,blue".
      void reportAnalyticsEvent(
        { eventAction: `filter applied ${name}`, eventLabel: values.join() },
        'applyInlineFilterClick',
      );
      newFilters = setQuickFilterValues(newFilters, facetName, values);
    }
    // This also drops pending values of facets that the current response lacks, so they can't
    // reappear with a later response.
    setPendingFilters({});
    applyListingPath(buildListingPath(newFilters));
  }

  // A facet with 11 values shows 10 chips and the button, one with 10 values shows no button.
  // Discounts never need it, because all of them are shown.
  const hasMoreValues =
    openFacet.facetName !== DISCOUNT_FACET && openFacet.value.length > MAX_VALUES_PER_FACET;
  // `openFilter` is wrapped in arrow functions. Passed directly to `onPress`, it would receive the
  // press event as its facet name.
  return (
    <View testID="inline-filter-main-container" style={styles.strip}>
      <View testID="inline-filter-header" style={styles.header}>
        <Icon testID="inline-filter-filter-icon" name="filter" color={theme.palette.text.primary} />
        <Text style={styles.title}>Quick filters</Text>
        <TextButton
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
          {facets.map((facet, index) => (
            <FacetTab
              key={facet.facetName}
              facet={facet}
              index={index}
              isOpen={facet.facetName === openFacet.facetName}
              hasChosenValues={getPendingValues(facet.facetName).length > 0}
              onPress={() => setOpenTab(facet.facetName)}
            />
          ))}
        </ScrollView>
      </View>
      {/* The key makes the list start from its beginning when it shows the values of another facet. */}
      <ScrollView
        key={openFacet.facetName}
        testID="inline-filter-values-list"
        style={styles.rows}
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.row}
      >
        {getQuickFilterValues(openFacet).map((value) => (
          <ValueChip
            key={value}
            facetName={openFacet.facetName}
            value={value}
            isChosen={getPendingValues(openFacet.facetName).includes(value)}
            onPress={() => togglePendingValue(openFacet.facetName, value)}
          />
        ))}
        {hasMoreValues && (
          <TextButton
            testID="inline-filter-view-more-click"
            labelTestID="inline-filter-view-more"
            label="View more"
            onPress={() => openFilter(openFacet.facetName)}
          />
        )}
      </ScrollView>
      <Button
        testID="inline-filter-apply-filters-click"
        labelTestID="inline-filter-apply-filters"
        label="Apply Filters"
        disabled={!hasPendingValues}
        onPress={applyPendingFilters}
      />
    </View>
  );
}

/**
 * Closed tabs have a transparent border as thick as the visible one, so the names don't shift when
 * another tab opens. `wholeRow` spreads the tabs over the full width.
 */
const styles = createStyles(({ palette, typography, texts }) => ({
  strip: { gap: 12, padding: 16, marginBottom: 24, backgroundColor: palette.background.grey1 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { flex: 1, ...texts.title },
  // The negative margins let the rows scroll from one edge of the screen to the other.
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
  openTab: { borderBottomColor: palette.primary.main },
  name: texts.body,
  colour: { textTransform: 'capitalize' },
  openTabName: { fontFamily: typography.fontFamilyBold, fontSize: 14, color: palette.text.primary },
  chip: {
    minHeight: 44,
    minWidth: 44,
    paddingHorizontal: 14,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: Math.min(cornerRadius, 22),
    borderColor: palette.common.lightSage,
    backgroundColor: palette.background.white,
  },
  chosen: { borderWidth: 2, borderColor: palette.primary.main },
}));

/** Names under which the web shop uses this code. */
export { QuickFilters as InlineFilters };

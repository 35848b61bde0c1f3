/** The pages of the facets whose values are plain texts. A tap adds a value or takes it back. */
import { type ComponentType, useState } from 'react';
import { FlatList, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getFormattedName } from '@/features/search/state/facetNames';
import type { FacetValue } from '@/features/search/state/facets';
import { getFilterData } from '@/features/search/state/filter';
import { getChosenValues, toggleValue, setChosenValues } from '@/features/search/state/filterChoices';
import { applyListingPath, formAsPath } from '@/features/search/state/listingPath';
import { createStyles } from '@/ui/theme';
import { SearchBox } from '../searching/SearchBox';
import { applyFilter, reportFilter } from './applyFilter';
import { type CellProps, ColorCell, SizeCell, ValueRow } from './FacetCells';
import { FacetPage, type FacetPageProps } from './FacetPage';
import { COLOR_PAGE, type FacetPageIds, SECONDARY_PAGE, SIZE_PAGE } from './facetPageIds';

interface Props extends FacetPageProps {
  title: string;
  /** What the search box says. Few values need none. */
  placeholder: string;
  /**
   * With 1, each value fills a whole row. With more, the cells share the width equally, so 4
   * columns get 25% each.
   */
  columns: number;
  Cell: ComponentType<CellProps>;
  /** What the search box looks through, if more than the value itself. */
  textOf?: (value: FacetValue) => string;
  /** What reports call the facet and a value of it. */
  nameOf?: (value: string) => readonly [facet: string, value: string];
  /** The facets that are cleared together, if not this one alone. */
  kin?: string[];
  ids: FacetPageIds;
  /** The list is found by its name, each value by its own and its place. */
  listTestID: string;
  /**
   * Beginning of the values' test ids. The number after it is the place among the values that
   * match the search, so it can change while the shopper types.
   */
  valueTestID: string;
}

/**
 * The search box appears from the eleventh value on.
 */
const MAX_VALUES_WITHOUT_SEARCH = 10;

/** What reports call the facets that have the web shop's names. */
const REPORTED_FACET_NAMES = new Map([
  ['allPromotions', 'promotions'],
  ['badge.title', 'browse'],
  ['manufacturerName', 'brand'],
]);

/**
 * Shared body of the three exported pages, which differ only in their props. The chosen values are
 * read from the store's filters and not kept here, so a tap shows as chosen once the store has the
 * new filters.
 */
function ValuesPage({
  facet: { facetName, value: values },
  title,
  placeholder,
  columns,
  Cell,
  textOf = ({ key }) => key,
  nameOf,
  kin = [facetName],
  ids,
  listTestID,
  valueTestID,
  onBack,
  onClose,
}: Props) {
  const filter = useSelector(getFilterData);
  const [text, setText] = useState('');
  const chosen = getChosenValues(filter, facetName);

  const handleFilter = (value: string) => {
    // Without `nameOf`, the facet `manufacturerName` is reported as "brand", and a facet that is
    // missing in the map under its own name.
    const [name, told] = nameOf?.(value) ?? [REPORTED_FACET_NAMES.get(facetName) ?? facetName, value];
    // `chosen` still describes the state before the tap. A value that it contains is therefore
    // being removed.
    applyFilter(toggleValue(filter, facetName, value), chosen.includes(value) ? 'removed' : 'applied', name, told);
  };

  const clear = () => {
    for (const name of kin) reportFilter('removed', name, 'clear');
    // Each step clears one more facet in the result of the step before, so all of `kin` is cleared
    // with a single path. With an empty `kin` the filters stay the same.
    applyListingPath(formAsPath(kin.reduce((record, name) => setChosenValues(record, name, []), filter)));
  };

  // `keyboardShouldPersistTaps` lets a value react to the first tap while the keyboard is open.
  // Otherwise that tap would only close the keyboard.
  return (
    <FacetPage
      ids={ids}
      title={title}
      clearLabel="Clear All"
      onClear={clear}
      onBack={onBack}
      onClose={onClose}
    >
      {values.length > MAX_VALUES_WITHOUT_SEARCH && <SearchBox placeholder={placeholder} onSearch={setText} />}
      <FlatList
        testID={listTestID}
        data={values.filter((value) => textOf(value).toLowerCase().includes(text.toLowerCase()))}
        numColumns={columns}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={columns > 1 && styles.grid}
        ListEmptyComponent={<Text style={styles.none}>No matches</Text>}
        renderItem={({ item: { key, count }, index }) => (
          <View style={columns > 1 ? [styles.cell, { width: `${100 / columns}%` }] : styles.row}>
            <Cell
              testID={`${valueTestID}_${index}`}
              label={key}
              count={count}
              isChosen={chosen.includes(key)}
              onPress={() => handleFilter(key)}
            />
          </View>
        )}
      />
    </FacetPage>
  );
}

/**
 * The list and its values share one test id here. The values differ from the list by the number at
 * the end, such as `_0` for the first.
 */
export const ColorSlideFilter = (page: FacetPageProps) => (
  <ValuesPage
    {...page}
    title="Color"
    placeholder="Search color"
    columns={3}
    Cell={ColorCell}
    ids={COLOR_PAGE}
    listTestID="color_slide_filter_value_list"
    valueTestID="color_slide_filter_value_list"
  />
);

export function SizeSlideFilter(page: FacetPageProps) {
  // The default covers filters without facets. `kin` is then an empty list, which doesn't trigger
  // the default `[facetName]` in `ValuesPage`, since that applies only to undefined.
  const { facets = {} } = useSelector(getFilterData).q;
  // The search also looks through the counts. The line break keeps size and count apart, so "42"
  // doesn't find size 4 with a count of 2. "Clear All" covers each facet in the filters whose name
  // contains "size", while a tap on a value changes only this page's facet.
  return (
    <ValuesPage
      {...page}
      title="Size"
      placeholder="Search size"
      columns={4}
      Cell={SizeCell}
      textOf={({ key, count }) => `${key}\n${count}`}
      nameOf={(size) => ['size', `${page.facet.facetName} - ${size}`]}
      kin={Object.keys(facets).filter((name) => name.includes('size'))}
      ids={SIZE_PAGE}
      listTestID="size_filter_modal_value_list"
      valueTestID="size_filter_modal_value"
    />
  );
}

export function SecondarySlideFilter(page: FacetPageProps) {
  // The title comes from the facet's `name`, while `ValuesPage` reads and changes the filters by
  // `facetName`.
  const title = getFormattedName(page.facet.name);
  return (
    <ValuesPage
      {...page}
      title={title}
      placeholder={`Search ${title}`}
      columns={1}
      Cell={ValueRow}
      ids={SECONDARY_PAGE}
      listTestID="secondary_filter_modal_value_list"
      valueTestID="secondary_filter_modal_value"
    />
  );
}

const styles = createStyles(({ palette, typography }) => ({
  none: {
    padding: 24,
    textAlign: 'center',
    fontFamily: typography.fontFamily,
    fontSize: 15,
    color: palette.text.link,
  },
  grid: { padding: 8 },
  cell: { padding: 8 },
  row: { width: '100%' },
}));

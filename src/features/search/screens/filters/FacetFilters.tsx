/** Pages of the filter dialog for facets with a list of values. A tap chooses a value, another tap removes it. */
import { type ComponentType, useState } from 'react';
import { FlatList, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getFacetLabel } from '@/features/search/state/facetNames';
import type { FacetValue } from '@/features/search/state/facets';
import { getFilterData } from '@/features/search/state/filter';
import { getChosenValues, setChosenValues, toggleFacetValue } from '@/features/search/state/filterChoices';
import { applyListingPath, buildListingPath } from '@/features/search/state/listingPath';
import { createStyles } from '@/ui/theme';
import { SearchBox } from '../searching/SearchBox';
import { applyFilters, reportFilterChange } from './applyFilters';
import { type CellProps, ColorCell, SizeCell, ValueRow } from './FacetCells';
import { FacetPage, type FacetPageProps } from './FacetPage';
import { COLOR_PAGE, type FacetPageIds, SECONDARY_PAGE, SIZE_PAGE } from './facetPageIds';

interface Props extends FacetPageProps {
  title: string;
  /** Placeholder of the search box, which is shown only above a long list. */
  placeholder: string;
  columns: number;
  Cell: ComponentType<CellProps>;
  /** Returns the text that is compared with the text in the search box. By default, this is the value itself. */
  getSearchText?: (value: FacetValue) => string;
  /** Returns the names under which the facet and the value are reported. */
  getReportedNames?: (value: string) => readonly [facet: string, value: string];
  /** Facets whose values "Clear All" removes. By default, this is only the facet of the page. */
  facetsToClear?: string[];
  ids: FacetPageIds;
  listTestID: string;
  /** Beginning of the values' test ids. Their index follows. */
  valueTestID: string;
}

const MAX_VALUES_WITHOUT_SEARCH = 10;

/** Names under which some facets are reported. All others are reported by their own name. */
const REPORTED_FACET_NAMES = new Map([
  ['allPromotions', 'promotions'],
  ['badge.title', 'browse'],
  ['manufacturerName', 'brand'],
]);

/** Page with all values of a facet. */
function FacetValuesPage({
  facet: { facetName, value: values },
  title,
  placeholder,
  columns,
  Cell,
  getSearchText = ({ key }) => key,
  getReportedNames = (value) => [REPORTED_FACET_NAMES.get(facetName) ?? facetName, value],
  facetsToClear = [facetName],
  ids,
  listTestID,
  valueTestID,
  onBack,
  onClose,
}: Props) {
  const filters = useSelector(getFilterData);
  const [searchText, setSearchText] = useState('');
  const chosenValues = getChosenValues(filters, facetName);
  const foundValues = values.filter((value) =>
    getSearchText(value).toLowerCase().includes(searchText.toLowerCase()),
  );

  const handleFilter = (value: string) => {
    const [reportedFacet, reportedValue] = getReportedNames(value);
    const change = chosenValues.includes(value) ? 'removed' : 'applied';
    applyFilters(toggleFacetValue(filters, facetName, value), change, reportedFacet, reportedValue);
  };

  const clear = () => {
    let newFilters = filters;
    for (const name of facetsToClear) {
      reportFilterChange('removed', name, 'clear');
      newFilters = setChosenValues(newFilters, name, []);
    }
    applyListingPath(buildListingPath(newFilters));
  };

  return (
    <FacetPage
      ids={ids}
      title={title}
      clearLabel="Clear All"
      onClear={clear}
      onBack={onBack}
      onClose={onClose}
    >
      {values.length > MAX_VALUES_WITHOUT_SEARCH && (
        <SearchBox placeholder={placeholder} onSearch={setSearchText} />
      )}
      <FlatList
        testID={listTestID}
        data={foundValues}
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
              isChosen={chosenValues.includes(key)}
              onPress={() => handleFilter(key)}
            />
          </View>
        )}
      />
    </FacetPage>
  );
}

export const ColorFilter = (props: FacetPageProps) => (
  <FacetValuesPage
    {...props}
    title="Color"
    placeholder="Search color"
    columns={3}
    Cell={ColorCell}
    ids={COLOR_PAGE}
    listTestID="color_slide_filter_value_list"
    valueTestID="color_slide_filter_value_list"
  />
);

/** The search box compares its text with the size's whole record, which also contains the number of products. */
const getSizeAndCount = ({ key, count }: FacetValue) => `${key}\n${count}`;

/** Filter by size. There are several facets for sizes, for example one for shoes. "Clear All" clears all of them. */
export function SizeFilter(props: FacetPageProps) {
  const { facets = {} } = useSelector(getFilterData).q;
  return (
    <FacetValuesPage
      {...props}
      title="Size"
      placeholder="Search size"
      columns={4}
      Cell={SizeCell}
      getSearchText={getSizeAndCount}
      getReportedNames={(size) => ['size', `${props.facet.facetName} - ${size}`]}
      facetsToClear={Object.keys(facets).filter((name) => name.includes('size'))}
      ids={SIZE_PAGE}
      listTestID="size_filter_modal_value_list"
      valueTestID="size_filter_modal_value"
    />
  );
}

/** Filter by any facet that has no special page, such as the brand. */
export function OtherFacetFilter(props: FacetPageProps) {
  const title = getFacetLabel(props.facet.name);
  return (
    <FacetValuesPage
      {...props}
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

/** Names under which the web shop uses this code. */
export {
  ColorFilter as ColorSlideFilter,
  OtherFacetFilter as SecondarySlideFilter,
  SizeFilter as SizeSlideFilter,
};

import { type ComponentType, useEffect, useState } from 'react';
import { ScrollView, Text } from 'react-native';
import { useSelector } from 'react-redux';
import { getFacetLabel, isVisibleFacet } from '@/features/search/state/facetNames';
import { type FacetRecord, getFilterFacets } from '@/features/search/state/facets';
import { getFilterData } from '@/features/search/state/filter';
import { isFacetInUse, removeAllFilters } from '@/features/search/state/filterChoices';
import { createStyles, theme } from '@/ui/theme';
import { FullScreenDialog } from '@/ui/views/FullScreenDialog';
import { Icon } from '@/ui/views/Icon';
import { ActiveFilterDot } from './ActiveFilterDot';
import { applyFilters } from './applyFilters';
import { DialogHeader } from './DialogHeader';
import { DialogRow } from './DialogRow';
import { DiscountFilter } from './DiscountFilter';
import { ColorFilter, OtherFacetFilter, SizeFilter } from './FacetFilters';
import type { FacetPageProps } from './FacetPage';
import { usePendingFilters } from './PendingFilters';
import { PriceFilter } from './PriceFilter';

const FACET_PAGES = new Map<string, ComponentType<FacetPageProps>>([
  ['color_uFilter', ColorFilter],
  ['percentageDiscount', DiscountFilter],
  ['price', PriceFilter],
  ['sizeAll_uFilter', SizeFilter],
]);

interface Props {
  /** If set, the dialog opens at this facet, and the Back button closes it instead of showing the list of facets. */
  initialFacetName?: string;
  onClose: () => void;
}

const HEADER_TEST_IDS = {
  leave: 'filter_by_crossIcon_click',
  title: 'filter_by_title_text',
  clear: 'filter_by_clearAll_click',
};

/**
 * Returns the facets in the order that they had when the dialog opened. A choice may change their order in the store,
 * but the rows of the open dialog shouldn't move.
 */
function useFacetsInStableOrder() {
  const facets = useSelector(getFilterFacets);
  const [positions] = useState(() => new Map(facets.map(({ facetName }, index) => [facetName, index])));
  const getPosition = ({ facetName }: FacetRecord) => positions.get(facetName) ?? positions.size;
  return [...facets].sort((a, b) => getPosition(a) - getPosition(b));
}

interface FacetRowProps {
  title: string;
  isInUse: boolean;
  onPress: () => void;
  /** Beginning of the test ids of the row's parts. */
  testID: string;
}

const FacetRow = ({ title, isInUse, onPress, testID }: FacetRowProps) => (
  <DialogRow
    testID={`${testID}_click`}
    onPress={onPress}
    accessibilityRole="button"
    accessibilityLabel={isInUse ? `${title}, applied` : title}
  >
    <Text testID={`${testID}_text`} style={styles.name} numberOfLines={1}>
      {title}
    </Text>
    {isInUse && <ActiveFilterDot />}
    <Icon testID={`${testID}_img`} name="chevron" size={20} color={theme.palette.text.link} />
  </DialogRow>
);

/** Filter dialog of a listing. Each choice changes the listing at once, while the dialog stays open. */
export function FilterModal({ initialFacetName = '', onClose }: Props) {
  const filters = useSelector(getFilterData);
  const facets = useFacetsInStableOrder();
  const [openFacetName, setOpenFacetName] = useState(initialFacetName);
  const openFacet = facets.find(({ facetName }) => facetName === openFacetName);

  const [, setPendingFilters] = usePendingFilters();
  const [initialPath] = useState(filters.asPath);
  const isChanged = filters.asPath !== initialPath;
  // A choice in this dialog discards the quick filters that the shopper hasn't applied yet.
  useEffect(() => {
    if (isChanged) setPendingFilters({});
  }, [isChanged, setPendingFilters]);

  if (openFacet) {
    const Page = FACET_PAGES.get(openFacetName) ?? OtherFacetFilter;
    const goBack = () => (initialFacetName ? onClose() : setOpenFacetName(''));
    return (
      <FullScreenDialog testID="filter_value_content" label="Filter" onClose={goBack}>
        <Page facet={openFacet} onBack={goBack} onClose={onClose} />
      </FullScreenDialog>
    );
  }
  return (
    <FullScreenDialog testID="filter_by_main_container" label="Filter" onClose={onClose}>
      <DialogHeader
        ids={HEADER_TEST_IDS}
        title="Filter"
        icon="close"
        onLeave={onClose}
        clearLabel="Clear All"
        onClear={() => applyFilters(removeAllFilters(filters), 'removed', 'clear all', 'clear all')}
      />
      <ScrollView testID="filter_by_content_block">
        {facets
          .filter(({ name }) => isVisibleFacet(name))
          .map(({ name, facetName }, index) => (
            <FacetRow
              key={facetName}
              title={getFacetLabel(name)}
              isInUse={isFacetInUse(filters, facetName)}
              onPress={() => setOpenFacetName(facetName)}
              testID={`filter_facets_btn_valueList_${index}`}
            />
          ))}
      </ScrollView>
    </FullScreenDialog>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  name: { flex: 1, fontFamily: typography.fontFamily, fontSize: 16, color: palette.text.primary },
}));

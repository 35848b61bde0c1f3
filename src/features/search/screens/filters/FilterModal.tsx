import { type ComponentType, useEffect, useState } from 'react';
import { ScrollView, Text } from 'react-native';
import { useSelector } from 'react-redux';
import { getFormattedName, isVisibleFacet } from '@/features/search/state/facetNames';
import { type FacetRecord, getUnbxdFormattedFacetList } from '@/features/search/state/facets';
import { getFilterData } from '@/features/search/state/filter';
import { isFacetInUse, removeAllFilters } from '@/features/search/state/filterChoices';
import { createStyles, theme } from '@/ui/theme';
import { FullScreenDialog } from '@/ui/views/FullScreenDialog';
import { Icon } from '@/ui/views/Icon';
import { applyFilter } from './applyFilter';
import { ActiveFilterDot } from './ActiveFilterDot';
import { DialogHeader } from './DialogHeader';
import { DialogRow } from './DialogRow';
import { DiscountPriceFilter } from './DiscountPriceFilter';
import type { FacetPageProps } from './FacetPage';
import { PriceFilter } from './PriceFilter';
import { ColorSlideFilter, SecondarySlideFilter, SizeSlideFilter } from './SlideFilters';
import { usePendingFilters } from './PendingFilters';

const FACET_PAGES = new Map<string, ComponentType<FacetPageProps>>([
  ['color_uFilter', ColorSlideFilter],
  ['percentageDiscount', DiscountPriceFilter],
  ['price', PriceFilter],
  ['sizeAll_uFilter', SizeSlideFilter],
]);

interface Props {
  /** Opens at this facet. From there, Back leads to the listing too. */
  selectedFacet?: string;
  onClose: () => void;
}

const HEADER = {
  leave: 'filter_by_crossIcon_click',
  title: 'filter_by_title_text',
  clear: 'filter_by_clearAll_click',
};

/** Every choice counts at once: the listing behind changes while the shopper goes on choosing. */
export function FilterModal({ selectedFacet = '', onClose }: Props) {
  const filter = useSelector(getFilterData);
  const facets = useSelector(getUnbxdFormattedFacetList);
  // An answer to a choice made here ranks the facets anew. Their rows stay where the shopper saw them.
  const [places] = useState(() => new Map(facets.map(({ facetName }, place) => [facetName, place])));
  const placeOf = ({ facetName }: FacetRecord) => places.get(facetName) ?? places.size;
  const [level, setLevel] = useState(selectedFacet);
  const facet = facets.find(({ facetName }) => facetName === level);
  const [, setWaiting] = usePendingFilters();
  const [openedOn] = useState(filter.asPath);
  const isChanged = filter.asPath !== openedOn;
  // Whoever chooses here has done with the quick filters.
  useEffect(() => {
    if (isChanged) setWaiting({});
  }, [isChanged, setWaiting]);
  const backButton = () => (selectedFacet ? onClose() : setLevel(''));

  if (facet) {
    const Page = FACET_PAGES.get(level) ?? SecondarySlideFilter;
    return (
      <FullScreenDialog testID="filter_value_content" label="Filter" onClose={backButton}>
        <Page facet={facet} onBack={backButton} onClose={onClose} />
      </FullScreenDialog>
    );
  }
  return (
    <FullScreenDialog testID="filter_by_main_container" label="Filter" onClose={onClose}>
      <DialogHeader
        ids={HEADER}
        title="Filter"
        icon="close"
        onLeave={onClose}
        clearLabel="Clear All"
        onClear={() => applyFilter(removeAllFilters(filter), 'removed', 'clear all', 'clear all')}
      />
      <ScrollView testID="filter_by_content_block">
        {facets
          .filter(({ name }) => isVisibleFacet(name))
          .sort((one, other) => placeOf(one) - placeOf(other))
          .map(({ name, facetName }, index) => {
            const title = getFormattedName(name);
            const id = `filter_facets_btn_valueList_${index}`;
            const isMarked = isFacetInUse(filter, facetName);
            return (
              <DialogRow
                key={facetName}
                testID={`${id}_click`}
                onPress={() => setLevel(facetName)}
                accessibilityRole="button"
                accessibilityLabel={isMarked ? `${title}, applied` : title}
              >
                <Text testID={`${id}_text`} style={styles.name} numberOfLines={1}>
                  {title}
                </Text>
                {isMarked && <ActiveFilterDot />}
                <Icon testID={`${id}_img`} name="chevron" size={20} color={theme.palette.text.link} />
              </DialogRow>
            );
          })}
      </ScrollView>
    </FullScreenDialog>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  name: { flex: 1, fontFamily: typography.fontFamily, fontSize: 16, color: palette.text.primary },
}));

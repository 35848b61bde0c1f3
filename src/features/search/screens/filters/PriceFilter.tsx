import { useState } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getListingPriceRange } from '@/features/search/state/facets';
import { getFilterData, type ListingFilters } from '@/features/search/state/filter';
import { isAndroid } from '@/services/apiUtils';
import { createStyles } from '@/ui/theme';
import { applyFilters } from './applyFilters';
import { FacetPage, type FacetPageProps } from './FacetPage';
import { PRICE_PAGE } from './facetPageIds';
import { type Range, RangeSlider } from './RangeSlider';

const limitToRange = (value: number, [min, max]: Range) => Math.min(Math.max(value, min), max);

/** Stands for an unknown price in a listing's path. */
const UNKNOWN_PRICE = 1;

/**
 * Returns the lowest and the highest price that the shopper can choose. `lowestPrice` and `highestPrice` are those in
 * the latest response. With a price filter, they only cover the filtered products, so the path contains the bounds from
 * before.
 */
function getSliderBounds(
  { range: savedBounds }: ListingFilters,
  lowestPrice: number,
  highestPrice: number,
): Range {
  // Without a price filter, the slider reaches from 0 to the highest price.
  const [savedMin = 0, savedMax = UNKNOWN_PRICE] = savedBounds.map(Number);
  return [
    savedMin === UNKNOWN_PRICE ? lowestPrice : savedMin,
    savedMax === UNKNOWN_PRICE ? highestPrice : savedMax,
  ];
}

export function PriceFilter({ onBack, onClose }: FacetPageProps) {
  const filters = useSelector(getFilterData);
  const { min = 0, max = 1 } = useSelector(getListingPriceRange);
  const bounds = getSliderBounds(filters, min, max);
  const [chosenRange, setChosenRange] = useState<Range>(() => {
    const [from = min, to = max] = filters.price.map(Number);
    return [from, to];
  });

  const handlePriceCommit = (newRange: Range) => {
    setChosenRange(newRange);
    // Saves the slider's bounds in `range`, because the next response only contains the prices within the chosen range.
    applyFilters(
      { ...filters, price: newRange.map(String), range: bounds.map(String) },
      'applied',
      'price',
      newRange.join(' to '),
    );
  };
  const handleClear = () => {
    setChosenRange(bounds);
    applyFilters({ ...filters, price: [], range: [] }, 'removed', 'price', 'clear');
  };

  // If a response with narrower bounds arrives while this page is open, the chosen range must stay within them.
  const [chosenFrom, chosenTo] = chosenRange;
  const from = limitToRange(chosenFrom, bounds);
  const to = limitToRange(chosenTo, bounds);
  return (
    <FacetPage
      ids={PRICE_PAGE}
      title="Price"
      clearLabel="Clear"
      onClear={handleClear}
      onBack={onBack}
      onClose={onClose}
    >
      <View testID="price_filter_modal_priceText" style={styles.texts}>
        <Text testID="price_filter_modal_priceText1" style={styles.text}>
          Price range in ₹
        </Text>
        <Text style={[styles.text, styles.range]} testID="price_filter_modal_priceText2">
          {`₹ ${from} - ₹ ${to}`}
        </Text>
      </View>
      <View style={styles.slider}>
        <RangeSlider
          bounds={bounds}
          chosenRange={[from, to]}
          label="price"
          onMove={setChosenRange}
          onRelease={handlePriceCommit}
        />
      </View>
    </FacetPage>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  texts: { padding: 16, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: 8 },
  text: { fontFamily: typography.fontFamily, fontSize: 15, color: palette.text.primary },
  range: { fontFamily: typography.fontFamilySemibold },
  // Android treats a drag from the outer 30 points of the screen as "Back". The padding keeps the handles, which are 44
  // points wide, outside of this area.
  slider: { paddingHorizontal: isAndroid() ? 52 : 30 },
}));

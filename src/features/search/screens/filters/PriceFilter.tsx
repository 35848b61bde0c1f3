import { useState } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getUnbxdPriceFacet } from '@/features/search/state/facets';
import { type FilterRecord, getFilterData } from '@/features/search/state/filter';
import { isAndroid } from '@/services/apiUtils';
import { createStyles } from '@/ui/theme';
import { applyFilter } from './applyFilter';
import { FacetPage, type FacetPageProps } from './FacetPage';
import { PRICE_PAGE } from './facetPageIds';
import { type Range, RangeSlider } from './RangeSlider';

const clamp = (value: number, min: number, max: number) => Math.min(Math.max(value, min), max);

/**
 * Returns the lowest and the highest price that the shopper can choose. `min` and `max` are the prices in the latest
 * response. If the listing is filtered by price, these are too narrow, so the path contains the limits from before.
 */
function getPriceLimits({ range }: FilterRecord, min: number, max: number): Range {
  const [minInPath = 0, maxInPath = 1] = range.map(Number);
  // In the path, 1 stands for an unknown limit.
  return [minInPath === 1 ? min : minInPath, maxInPath === 1 ? max : maxInPath];
}

/** Filter by price. The shopper chooses the range with a slider. */
export function PriceFilter({ onBack, onClose }: FacetPageProps) {
  const filter = useSelector(getFilterData);
  const { min = 0, max = 1 } = useSelector(getUnbxdPriceFacet);
  const [minPrice, maxPrice] = getPriceLimits(filter, min, max);
  const [range, setRange] = useState<Range>(() => {
    const [from = min, to = max] = filter.price.map(Number);
    return [from, to];
  });

  const handlePriceCommit = (newRange: Range) => {
    setRange(newRange);
    applyFilter(
      { ...filter, price: newRange.map(String), range: [minPrice, maxPrice].map(String) },
      'applied',
      'price',
      newRange.join(' to '),
    );
  };
  const handleClear = () => {
    setRange([minPrice, maxPrice]);
    applyFilter({ ...filter, price: [] }, 'removed', 'price', 'clear');
  };

  // If a response with narrower limits arrives while this page is open, the chosen range must stay within them.
  const from = clamp(range[0], minPrice, maxPrice);
  const to = clamp(range[1], minPrice, maxPrice);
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
          bounds={[minPrice, maxPrice]}
          range={[from, to]}
          label="price"
          onMove={setRange}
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

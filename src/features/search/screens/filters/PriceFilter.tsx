import { useState } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getUnbxdPriceFacet } from '@/features/search/state/facets';
import { getFilterData } from '@/features/search/state/filter';
import { isAndroid } from '@/services/apiUtils';
import { createStyles } from '@/ui/theme';
import { applyFilter } from './applyFilter';
import { FacetPage, type FacetPageProps } from './FacetPage';
import { PRICE_PAGE } from './facetPageIds';
import { type Range, RangeSlider } from './RangeSlider';

export function PriceFilter({ onBack, onClose }: FacetPageProps) {
  const filter = useSelector(getFilterData);
  const { min = 0, max = 1 } = useSelector(getUnbxdPriceFacet);
  // A listing narrowed by price knows only the prices that are left. The path remembers how far they went, if it was
  // known: 1 says that it wasn't.
  const [first = 0, last = 1] = filter.range.map(Number);
  const [least, most] = [first === 1 ? min : first, last === 1 ? max : last];
  const [range, setRange] = useState<Range>(() => {
    const [from = min, to = max] = filter.price.map(Number);
    return [from, to];
  });

  const handlePriceCommit = (chosen: Range) => {
    setRange(chosen);
    applyFilter(
      { ...filter, price: chosen.map(String), range: [least, most].map(String) },
      'applied',
      'price',
      chosen.join(' to '),
    );
  };
  const handleClear = () => {
    setRange([least, most]);
    applyFilter({ ...filter, price: [] }, 'removed', 'price', 'clear');
  };

  // The answer to an earlier choice may come while the shopper is here, and bring narrower limits.
  const within = (price: number) => Math.min(Math.max(price, least), most);
  const [from, to] = [within(range[0]), within(range[1])];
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
          bounds={[least, most]}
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
  // Android takes a drag from the outer 30 points for Back: the handles' 44 stay clear of them.
  slider: { paddingHorizontal: isAndroid() ? 52 : 30 },
}));

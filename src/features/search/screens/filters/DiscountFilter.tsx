import { ScrollView } from 'react-native';
import { useSelector } from 'react-redux';
import { getDiscountCounts } from '@/features/search/state/facets';
import { getFilterData } from '@/features/search/state/filter';
import { formatDiscountFilter, getDiscountRange } from '@/features/search/state/filterChoices';
import { applyFilters } from './applyFilters';
import { ChoiceRow } from './ChoiceRow';
import { FacetPage, type FacetPageProps } from './FacetPage';
import { DISCOUNT_PAGE } from './facetPageIds';

const REPORTED_NAME = 'discount range';

/** Filter by discount, with the highest discounts first. The shopper can choose only one. */
export function DiscountFilter({ onBack, onClose }: FacetPageProps) {
  const filters = useSelector(getFilterData);
  const productCounts = useSelector(getDiscountCounts);
  // JavaScript sorts property names that are numbers, so the lowest discount comes first in this object.
  const highestDiscountsFirst = Object.entries(productCounts).reverse();
  return (
    <FacetPage
      ids={DISCOUNT_PAGE}
      title="Discount"
      clearLabel="Clear"
      onClear={() => applyFilters({ ...filters, discount: [] }, 'removed', REPORTED_NAME, 'clear')}
      onBack={onBack}
      onClose={onClose}
    >
      <ScrollView testID="discount_price_filter_value_list">
        {highestDiscountsFirst.map(([minDiscount, count], index) => {
          const discount = getDiscountRange(Number(minDiscount)).map(String);
          return (
            <ChoiceRow
              key={minDiscount}
              testID={`discount_price_filter_value_list_${index}`}
              labelTestID={`discount_price_filter_value_list_${index}_textSection`}
              countTestID={`discount_price_filter_value_list_${index}_text2`}
              markTestID={`discount_price_filter_value_list_${index}_radioBtn`}
              role="radio"
              label={formatDiscountFilter(Number(minDiscount))}
              count={count}
              isChosen={filters.discount[0] === minDiscount}
              onPress={() =>
                applyFilters({ ...filters, discount }, 'applied', REPORTED_NAME, discount.join(' to '))
              }
            />
          );
        })}
      </ScrollView>
    </FacetPage>
  );
}

/** Names under which the web shop uses this code. */
export { DiscountFilter as DiscountPriceFilter };

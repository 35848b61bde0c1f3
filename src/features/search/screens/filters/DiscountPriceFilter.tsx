import { ScrollView } from 'react-native';
import { useSelector } from 'react-redux';
import { getUnbxdPercentageDiscountFacet } from '@/features/search/state/facets';
import { getFilterData } from '@/features/search/state/filter';
import { discountFrom, discountText } from '@/features/search/state/filterChoices';
import { narrow } from './applyFilter';
import { ChoiceRow } from './ChoiceRow';
import { FacetPage, type FacetPageProps } from './FacetPage';
import { DISCOUNT_PAGE } from './facetPageIds';

const NAME = 'discount range';

/** One band at a time, the highest first. */
export function DiscountPriceFilter({ onBack, onClose }: FacetPageProps) {
  const filter = useSelector(getFilterData);
  const bands = useSelector(getUnbxdPercentageDiscountFacet);
  return (
    <FacetPage
      ids={DISCOUNT_PAGE}
      title="Discount"
      clearLabel="Clear"
      onClear={() => narrow({ ...filter, discount: [] }, 'removed', NAME, 'clear')}
      onBack={onBack}
      onClose={onClose}
    >
      <ScrollView testID="discount_price_filter_value_list">
        {Object.entries(bands)
          .reverse()
          .map(([band, count], index) => {
            const discount = discountFrom(Number(band)).map(String);
            return (
              <ChoiceRow
                key={band}
                testID={`discount_price_filter_value_list_${index}`}
                labelTestID={`discount_price_filter_value_list_${index}_textSection`}
                countTestID={`discount_price_filter_value_list_${index}_text2`}
                markTestID={`discount_price_filter_value_list_${index}_radioBtn`}
                role="radio"
                label={discountText(Number(band))}
                count={count}
                isChosen={filter.discount[0] === band}
                onPress={() => narrow({ ...filter, discount }, 'applied', NAME, discount.join(' to '))}
              />
            );
          })}
      </ScrollView>
    </FacetPage>
  );
}

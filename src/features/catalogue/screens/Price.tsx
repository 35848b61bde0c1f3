import { Text } from 'react-native';
import { useSelector } from 'react-redux';
import { formatCurrency } from '@/services/amounts';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { CompactText } from '@/ui/views/CompactText';
import { getPriceGroups, getPricesToShow, type ProductPrices } from '../state/prices';

/** Shows the shopper's price, the previous price if it was higher, and the lowest price with an offer. */
export function Price({ product }: { product: ProductPrices }) {
  const { priceToShow, wasPrice, bestPrice } = getPricesToShow(product, useSelector(getPriceGroups));
  return (
    <>
      {/* A long price continues on a second line. If it were cut off, the shopper could read a lower price. */}
      <CompactText testID="plp_listItem_price" style={priceStyles.price} numberOfLines={2}>
        <Text testID="plp_listItem_priceCurrency" style={priceStyles.sign}>
          ₹
        </Text>
        {formatCurrency(priceToShow)}
        {wasPrice && '  '}
        {wasPrice && (
          <Text testID="plp_listItem_Wasprice" style={priceStyles.wasPrice}>
            {`₹${formatCurrency(wasPrice)}`}
          </Text>
        )}
      </CompactText>
      {bestPrice && (
        <Text style={priceStyles.best} numberOfLines={2}>
          {`${bestPrice.bestPriceType} `}
          <Text style={priceStyles.bestValue}>{`₹${bestPrice.bestPriceValue}`}</Text>
        </Text>
      )}
    </>
  );
}

/** Text styles for prices in product tiles. */
export const priceStyles = createStyles((theme) => ({
  price: {
    fontFamily: theme.typography.fontFamilyBold,
    fontSize: 18,
    lineHeight: 24,
    color: theme.palette.text.primary,
  },
  sign: { fontSize: 12 },
  wasPrice: {
    fontFamily: theme.typography.fontFamily,
    fontSize: 14,
    color: theme.palette.text.link,
    textDecorationLine: 'line-through',
  },
  best: {
    fontFamily: theme.typography.fontFamily,
    fontSize: 12,
    lineHeight: 18,
    color: statusColors.good,
  },
  bestValue: { fontFamily: theme.typography.fontFamilyBold },
}));

import { Text, View } from 'react-native';
import { MembershipPriceBadge } from '@/features/loyalty/screens/MembershipPriceBadge';
import { BestPriceBadge } from '@/features/product/screens/offers/BestPriceBadge';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import type { FormattedCartEntry } from '../../state/cartItems';

interface Props {
  item: Pick<FormattedCartEntry, 'mrp' | 'offerPrice' | 'savings'>;
  /** Whether only members get this price. */
  isMembersPrice?: boolean;
  isBestPrice?: boolean;
}

/** Shows the price of an item. If the shopper saves money, also shows the full price and the savings. */
export const ItemPrices = ({ item, isMembersPrice, isBestPrice }: Props) => (
  <View style={styles.row}>
    {item.savings > 0 && (
      <Text style={styles.former} accessibilityLabel={`MRP ₹${item.mrp}`}>
        ₹{item.mrp}
      </Text>
    )}
    <Text style={styles.price}>₹{item.offerPrice}</Text>
    {item.savings > 0 &&
      (isMembersPrice ? (
        <MembershipPriceBadge />
      ) : (
        <Text style={styles.saved}>{`₹${item.savings} saved`}</Text>
      ))}
    {isBestPrice && (
      <View style={styles.best}>
        <BestPriceBadge />
      </View>
    )}
  </View>
);

const styles = createStyles(({ texts }) => ({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8 },
  former: { ...texts.secondary, textDecorationLine: 'line-through' },
  price: { ...texts.title, lineHeight: 24 },
  best: { marginVertical: 3 },
  saved: { ...texts.strong, fontSize: 13, color: statusColors.good },
}));

/** Small label on an offer: the kind of offer, or the product's price with it. */
import { Text, View } from 'react-native';
import { formatCurrency } from '@/services/amounts';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import type { OfferEntry } from '../../state/offerList';

export const BestPriceTag = ({ testID }: { testID?: string }) => (
  <Text testID={testID} style={styles.best} numberOfLines={1}>
    Best Price
  </Text>
);

/** Returns the lines of the label. The keys are the endings of their test ids. */
function getTagTextsByTestID(offer: OfferEntry): Readonly<Record<string, string>> {
  const { isBankOffer, isPotentialOffer, isBestPrice, bestPrice: priceWithOffer } = offer;
  const isComboOffer = !isBankOffer && !isPotentialOffer;
  if (isBankOffer) return { bankTag: 'Bank', bank_offerTag: 'Offer' };
  if (isComboOffer) return { comboTag: 'Combo', offerTag: 'Offer' };
  if (!priceWithOffer) return { offerTag: 'Offer' };
  const amount = `₹${formatCurrency(priceWithOffer)}`;
  return isBestPrice
    ? { bestPriceTag: 'Best Price', bestPriceAmtText: amount }
    : { offerPriceTag: 'Get it for', offerPriceText: amount };
}

export const OfferTag = ({ offer }: { offer: OfferEntry }) => (
  <View style={styles.tag}>
    {Object.entries(getTagTextsByTestID(offer)).map(([testIDEnding, text]) => (
      <Text
        key={testIDEnding}
        testID={`offersAndDiscountsListSection_${testIDEnding}`}
        style={testIDEnding === 'bestPriceTag' ? styles.best : styles.line}
        numberOfLines={1}
      >
        {text}
      </Text>
    ))}
  </View>
);

const styles = createStyles(({ palette, typography, texts }) => ({
  tag: { width: 76, alignItems: 'center', justifyContent: 'center', gap: 2 },
  best: {
    paddingHorizontal: 6,
    borderRadius: 4,
    overflow: 'hidden',
    fontFamily: typography.fontFamilySemibold,
    fontSize: 11,
    lineHeight: 18,
    color: palette.background.white,
    backgroundColor: statusColors.good,
  },
  line: { ...texts.strong, fontSize: 13, lineHeight: 18 },
}));

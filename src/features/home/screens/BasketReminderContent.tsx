import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { BasketSummary } from '@/features/content/state/homeWidgets';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { Button } from '@/ui/views/Button';
import { Icon } from '@/ui/views/Icon';

interface Props {
  summary: BasketSummary;
  handleGoToCart: () => void;
}

export function BasketReminderContent({ summary, handleGoToCart }: Props) {
  const { sellingOutAlert, basketOfferAlert } = useSelector(getConfiguration).abandonCartPopUp ?? {};
  const { product = {}, totalPrice, totalUnitCount = 0 } = summary;
  const { value: total = '' } = totalPrice ?? {};
  return (
    <View style={styles.sheet}>
      {sellingOutAlert && (
        <View style={styles.alert}>
          <Icon name="alert" size={20} color={statusColors.caution} />
          <Text style={styles.hurry}>Hurry, item(s) in your basket are selling out!</Text>
        </View>
      )}
      <View style={styles.product}>
        <RemoteImage
          source={product.images?.[0]?.url}
          placeholderName="loading_150@2x.png"
          fit="contain"
          alt=""
          style={styles.picture}
        />
        <View style={styles.texts}>
          <Text style={styles.name} numberOfLines={2}>
            {product.name}
          </Text>
          {totalUnitCount > 1 && <Text style={styles.more}>{`+${totalUnitCount - 1} more item(s)`}</Text>}
          <Text style={styles.total} numberOfLines={1}>
            {`₹ ${total}`}
          </Text>
          {basketOfferAlert && <Text style={styles.offer}>Unlock offer at the basket</Text>}
        </View>
      </View>
      <View style={styles.divider} />
      <Button label="GO TO BASKET" onPress={handleGoToCart} />
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  sheet: { paddingHorizontal: 16, paddingBottom: 16, gap: 16 },
  alert: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  hurry: { ...texts.strong, flex: 1, color: statusColors.caution },
  product: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  picture: { width: 88, height: 110, borderRadius: 8, overflow: 'hidden' },
  texts: { flex: 1, gap: 4 },
  name: texts.body,
  more: texts.secondary,
  total: texts.title,
  offer: { ...texts.strong, color: statusColors.good },
  divider: { height: 1, backgroundColor: palette.divider },
}));

/** Names under which the web shop uses this code. */
export { BasketReminderContent as CartAbandonPopupContent };

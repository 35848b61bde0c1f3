import { Text, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { programmeName } from '@/features/loyalty/state/programmeNames';
import { Picture } from '@/ui/pictures/Picture';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import type { ItemDrawer } from '../../state/page';
import { hideCartDrawer } from '../../state/page';
import { removeItemFromBasketAction } from '../../state/requests';
import { handleCartGAEvents, reportRemoval } from '../itemReports';
import { ItemPrices } from '../items/ItemPrices';
import { useMoveToFavourites } from '../items/useMoveToFavourites';
import { DrawerSheet } from './DrawerSheet';

const COMBO_WARNING = 'If you remove this product, you might lose out on the combo offer benefits.';

export function RemoveItem({ item, stepCard }: ItemDrawer) {
  const dispatch = useDispatch();
  const moveToFavourites = useMoveToFavourites();
  const { isSubscriptionItem } = item;
  const remove = () => {
    dispatch(hideCartDrawer());
    dispatch(removeItemFromBasketAction(item));
    reportRemoval(item);
  };
  const move = () => {
    dispatch(hideCartDrawer());
    moveToFavourites(item);
    handleCartGAEvents('PROMO_POPUP_EVENT', 'add to favourites');
  };
  return (
    <DrawerSheet title="Remove product">
      <View style={styles.item}>
        <Picture source={item.images.carousel} fit="contain" alt="" style={styles.picture} />
        <View style={styles.texts}>
          <Text style={styles.text} numberOfLines={2}>
            {item.name}
          </Text>
          <ItemPrices item={item} />
        </View>
      </View>
      {isSubscriptionItem ? (
        <Text style={styles.text}>
          {`You're about to miss out on ${programmeName} benefits, including free shipping. Do you want to continue?`}
        </Text>
      ) : (
        <View>
          <Text style={styles.strong}>Are you sure you want to remove this product?</Text>
          <Text style={styles.text}>We suggest you to move this item to your favourites</Text>
        </View>
      )}
      {stepCard && <Text style={styles.text}>{COMBO_WARNING}</Text>}
      <View style={styles.buttons}>
        {!isSubscriptionItem && <Button outlined label="MOVE TO FAVOURITES" onPress={move} />}
        <Button label="REMOVE" onPress={remove} />
      </View>
    </DrawerSheet>
  );
}

const styles = createStyles(({ texts }) => ({
  item: { flexDirection: 'row', gap: 12 },
  picture: { width: 72, height: 95, borderRadius: 8, overflow: 'hidden' },
  texts: { flex: 1, gap: 4 },
  text: texts.body,
  strong: texts.strong,
  buttons: { gap: 12 },
}));

import { Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { programmeName } from '@/features/loyalty/state/programmeNames';
import { getUserInfo } from '@/services/session/user';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import type { ItemDrawer } from '../../state/page';
import { hideCartDrawer } from '../../state/page';
import { removeItemFromBasketAction } from '../../state/requests';
import { reportBasketEvent, reportRemoval } from '../itemReports';
import { useMoveToFavourites } from '../items/useMoveToFavourites';
import { DrawerSheet } from './DrawerSheet';
import { ItemSummary } from './ItemSummary';

const COMBO_WARNING = 'If you remove this product, you might lose out on the combo offer benefits.';

/** Asks the shopper to confirm that they want to remove an item, and suggests to move it to the favourites instead. */
export function RemoveItemDrawer({ item, stepCard: isInCombo }: ItemDrawer) {
  const dispatch = useDispatch();
  const moveToFavourites = useMoveToFavourites();
  const { customerPK } = useSelector(getUserInfo);
  const { isSubscriptionItem } = item;
  const remove = () => {
    dispatch(hideCartDrawer());
    dispatch(removeItemFromBasketAction(item));
    reportRemoval(item);
  };
  const move = () => {
    dispatch(hideCartDrawer());
    moveToFavourites(item);
    // Don't report this for a guest, who must sign in before the item is moved, and may decide against it.
    if (customerPK) reportBasketEvent('PROMO_POPUP_EVENT', 'add to favourites');
  };
  return (
    <DrawerSheet title="Remove product">
      <ItemSummary item={item} />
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
      {isInCombo && <Text style={styles.text}>{COMBO_WARNING}</Text>}
      <View style={styles.buttons}>
        {!isSubscriptionItem && <Button outlined label="MOVE TO FAVOURITES" onPress={move} />}
        <Button label="REMOVE" onPress={remove} />
      </View>
    </DrawerSheet>
  );
}

const styles = createStyles(({ texts }) => ({
  text: texts.body,
  strong: texts.strong,
  buttons: { gap: 12 },
}));

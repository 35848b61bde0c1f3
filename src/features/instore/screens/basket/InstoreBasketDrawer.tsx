/**
 * Drawers over the basket in a store, except the one with the price breakup, which is part of the price section. Only
 * one drawer can be open.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { DrawerSheet } from '@/features/basket/screens/drawers/DrawerSheet';
import { ItemSummary } from '@/features/basket/screens/drawers/ItemSummary';
import type { CartItem } from '@/features/basket/state/cartItems';
import { createStyles } from '@/ui/theme';
import { brandTint } from '@/ui/theme/brand';
import { Button } from '@/ui/views/Button';
import { hideInstoreCartDrawer } from '../../state/basket';
import { instoreBasketRemoveItem, instoreMoveToOnlineBasket } from '../../state/requests';
import { getInstoreCartDrawer } from '../../state/selectors';
import { InstoreBasketLoader } from './InstoreBasketLoader';
import { InstoreOffersDrawer } from './InstoreOffersDrawer';
import { reportCartEvent } from './reportCartEvent';

interface Props {
  item: CartItem;
  onClose: () => void;
}

/** Drawer with an item. It stays open until the item has been removed or moved, or until an error has occurred. */
const ItemDrawer = ({ title, item, onClose, children }: Props & { title: string; children: ReactNode }) => (
  <DrawerSheet title={title} onClose={onClose}>
    <ItemSummary item={item} />
    {children}
    <InstoreBasketLoader />
  </DrawerSheet>
);

/** Returns a function that moves the item to the online basket. */
function useMoveToOnlineBasket(item: CartItem) {
  const dispatch = useDispatch();
  return () => {
    reportCartEvent('Moved item to online');
    dispatch(instoreMoveToOnlineBasket(item));
  };
}

function RemoveInstoreItemDrawer({ item, onClose }: Props) {
  const dispatch = useDispatch();
  const moveToOnlineBasket = useMoveToOnlineBasket(item);
  const remove = () => {
    reportCartEvent('Removed Item');
    dispatch(instoreBasketRemoveItem(item));
  };
  return (
    <ItemDrawer title="Remove product" item={item} onClose={onClose}>
      <View>
        <Text style={styles.strong}>Are you sure you want to remove this product ?</Text>
        {item.isAvailableOnline && (
          <Text style={styles.text}>We suggest you to move this item to your online basket</Text>
        )}
      </View>
      <View style={styles.buttons}>
        {item.isAvailableOnline ? (
          <Button outlined label="MOVE TO ONLINE BASKET" onPress={moveToOnlineBasket} />
        ) : (
          <Button outlined label="CANCEL" onPress={onClose} />
        )}
        <Button label="REMOVE" onPress={remove} />
      </View>
    </ItemDrawer>
  );
}

const MoveToOnlineDrawer = ({ item, onClose }: Props) => (
  <ItemDrawer title="Move to online basket" item={item} onClose={onClose}>
    <Text style={styles.note}>
      Please note that the prices may be different in stores and our online platforms
    </Text>
    <View style={styles.buttons}>
      <Button outlined label="CANCEL" onPress={onClose} />
      <Button label="MOVE TO ONLINE BASKET" onPress={useMoveToOnlineBasket(item)} />
    </View>
  </ItemDrawer>
);

export function InstoreBasketDrawer() {
  const dispatch = useDispatch();
  const drawer = useSelector(getInstoreCartDrawer);
  const close = () => dispatch(hideInstoreCartDrawer());
  switch (drawer.type) {
    case 'SHOW_REMOVE_INSTORE_ITEM_DRAWER':
      return <RemoveInstoreItemDrawer item={drawer.data} onClose={close} />;
    case 'SHOW_MOVE_TO_ONLINE_FROM_INSTORE_ITEM_DRAWER':
      return <MoveToOnlineDrawer item={drawer.data} onClose={close} />;
    case 'SHOW_INSTORE_OFFERS_DRAWER':
      return <InstoreOffersDrawer onClose={close} />;
    default:
      return null;
  }
}

const styles = createStyles(({ texts }) => ({
  text: texts.body,
  strong: texts.strong,
  note: { ...texts.body, padding: 12, borderRadius: 8, backgroundColor: brandTint },
  buttons: { gap: 12 },
}));

/** Names under which the web shop uses this code. */
export {
  MoveToOnlineDrawer as InstoreBasketMoveToOnlineContainer,
  RemoveInstoreItemDrawer as InstoreBasketRemoveItemContainer,
};

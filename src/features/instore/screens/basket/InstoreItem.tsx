import { Text } from 'react-native';
import { useDispatch } from 'react-redux';
import { LabelledValue } from '@/features/basket/screens/items/ItemDetails';
import { ItemImage } from '@/features/basket/screens/items/ItemImage';
import { ItemLayout } from '@/features/basket/screens/items/ItemLayout';
import { ItemPrices } from '@/features/basket/screens/items/ItemPrices';
import type { CartItem } from '@/features/basket/state/cartItems';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { TextButton } from '@/ui/views/TextButton';
import { showInstoreCartDrawer } from '../../state/basket';

export function InstoreItem({ item }: { item: CartItem }) {
  const dispatch = useDispatch();
  const isFree = item.promotionApplied && item.offerPrice === 0;
  const openRemoveDrawer = () =>
    dispatch(showInstoreCartDrawer({ type: 'SHOW_REMOVE_INSTORE_ITEM_DRAWER', data: item }));
  const openMoveDrawer = () =>
    dispatch(showInstoreCartDrawer({ type: 'SHOW_MOVE_TO_ONLINE_FROM_INSTORE_ITEM_DRAWER', data: item }));
  return (
    <ItemLayout
      image={<ItemImage item={item} hidesStock />}
      onRemove={openRemoveDrawer}
      moveLink={
        item.isAvailableOnline ? (
          <TextButton label="Move to online basket" onPress={openMoveDrawer} />
        ) : (
          <Text style={styles.exclusive}>Store exclusive product</Text>
        )
      }
    >
      <Text style={styles.name} numberOfLines={2}>
        {item.name}
      </Text>
      {isFree ? <Text style={styles.free}>{item.promotionDesc}</Text> : <ItemPrices item={item} />}
      <LabelledValue label="Colour:" value={item.storeColor} />
      <LabelledValue label="Size:" value={item.storeSize} />
    </ItemLayout>
  );
}

const styles = createStyles(({ texts }) => ({
  name: texts.body,
  free: { ...texts.strong, color: statusColors.good },
  exclusive: texts.secondary,
}));

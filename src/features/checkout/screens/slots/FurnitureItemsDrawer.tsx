import { Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles, theme } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { Icon } from '@/ui/views/Icon';
import { getFurnitureItems } from '../../state/deliverySlots';
import { hideModal } from '../../state/page';

/** List of the furniture that is delivered on the chosen day. */
export function FurnitureItemsDrawer() {
  const dispatch = useDispatch();
  const items = useSelector(getFurnitureItems);
  return (
    <View style={styles.drawer}>
      <View>
        {items.map(({ images, title, qty }, index) => (
          <View key={index} style={styles.item}>
            <RemoteImage
              testID={`delivery_slot_item_image_${index}`}
              source={images?.product}
              placeholderName="loading_rect_150@2x.png"
              fit="contain"
              style={styles.image}
            />
            <View style={styles.texts}>
              <Text style={styles.text} numberOfLines={2}>
                {title}
              </Text>
              <Text style={styles.text}>{`Qty: ${qty ?? 0}`}</Text>
            </View>
          </View>
        ))}
        <View style={styles.note}>
          <Icon name="info" size={20} color={theme.palette.text.link} />
          <Text style={styles.small}>
            You can view the delivery date for other products in the Order Summary section. To view delivery
            information, click on the 'Details' button.
          </Text>
        </View>
      </View>
      <Button label="OKAY" onPress={() => dispatch(hideModal())} />
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  drawer: { gap: 16 },
  item: {
    flexDirection: 'row',
    gap: 12,
    paddingVertical: 16,
    borderTopWidth: 1,
    borderTopColor: palette.divider,
  },
  image: { width: 60, height: 60, borderRadius: 4, overflow: 'hidden' },
  texts: { flex: 1, justifyContent: 'space-between' },
  text: texts.secondary,
  note: {
    flexDirection: 'row',
    gap: 8,
    paddingTop: 16,
    borderTopWidth: 1,
    borderTopColor: palette.divider,
  },
  small: { ...texts.small, flex: 1 },
}));

/** Names under which the web shop uses this code. */
export { FurnitureItemsDrawer as MWebDeliverySlotsItemsDrawer };

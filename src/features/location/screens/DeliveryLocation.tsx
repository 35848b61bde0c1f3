/** The bar that says where the shop delivers, and the drawer in which the shopper changes it. */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { createStyles, theme } from '@/ui/theme';
import { brandTint } from '@/ui/theme/brand';
import { CompactText } from '@/ui/views/CompactText';
import { Icon } from '@/ui/views/Icon';
import { getModalData } from '../state/drawer';
import { getGeoSegmentApiResponseData } from '../state/geoSegment';
import { getGeoSegmentDataFromCookie } from '../state/storedLocation';
import { locationTexts } from '../state/texts';
import { openDrawerActions } from './drawerActions';
import { MobileLocationDrawer } from './MobileLocationDrawer';

export interface HostPage {
  /** The route's name. */
  page: string;
  /** The product, on its page. */
  pid?: string;
}

/** Several screens below each other have one, and share the drawer: it belongs to the one in front. */
export function DeliveryLocation(host: HostPage) {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  const { show } = useSelector(getModalData);
  const found = useSelector(getGeoSegmentApiResponseData);
  const [stored, setStored] = useState({ city: '', pincode: '' });
  useEffect(() => {
    if (isFocused) void getGeoSegmentDataFromCookie().then(setStored);
  }, [isFocused]);

  const city = found.city || stored.city;
  const pincode = found.pincode || stored.pincode;
  return (
    <>
      <Pressable
        style={({ pressed }) => [styles.bar, pressed && styles.pressed]}
        onPress={() => openDrawerActions.forEach(dispatch)}
        accessibilityRole="button"
        testID="personalization_deliver_to_container"
      >
        <Icon name="pin" size={20} color={theme.palette.text.primary} />
        <CompactText style={styles.text} numberOfLines={2} testID="personalization_deliver_to_title">
          {city ? `${locationTexts.DELIVER_TO} ` : locationTexts.ENABLE_LOCATION}
          {!!city && <Text style={styles.place}>{`${city.toLowerCase()} ${pincode}`}</Text>}
        </CompactText>
        <View style={styles.down}>
          <Icon name="chevron" size={18} color={theme.palette.text.primary} />
        </View>
      </Pressable>
      {show && isFocused && <MobileLocationDrawer {...host} />}
    </>
  );
}

const styles = createStyles(({ texts }) => ({
  bar: {
    minHeight: 48,
    paddingVertical: 4,
    paddingHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    backgroundColor: brandTint,
  },
  pressed: { opacity: 0.7 },
  text: { flex: 1, ...texts.strong },
  place: { textTransform: 'capitalize' },
  down: { transform: [{ rotate: '90deg' }] },
}));

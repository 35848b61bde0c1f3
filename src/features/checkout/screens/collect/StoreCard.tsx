import { Text, View } from 'react-native';
import { openMap } from '@/services/maps';
import { createStyles } from '@/ui/theme';
import { ProductBadge } from '@/ui/views/ProductBadge';
import { TextButton } from '@/ui/views/TextButton';
import type { CollectionStore } from '../../state/shipping';

interface Props {
  store: CollectionStore;
  /** Returns the test id for a part of the card. */
  getTestID: (part: string) => string;
  /** Second link, next to "View in map". */
  action: { name: 'select' | 'change'; label: string; onPress: () => void };
  /** Short label such as "DEFAULT", for the store where the shopper has collected an order before. */
  badge?: string;
}

export function StoreCard({ store, getTestID, action, badge }: Props) {
  const { displayName, address = {}, workingHours, geoPoint: { latitude = '', longitude = '' } = {} } = store;
  return (
    <View testID={getTestID('container')} style={styles.store}>
      <View testID={getTestID('details')} style={styles.details}>
        <Text testID={getTestID('name')} style={styles.name}>
          {displayName}
        </Text>
        <Text testID={getTestID('address')} style={styles.address}>
          {address.formattedAddress?.toLowerCase()}
        </Text>
        {!!workingHours && (
          <Text testID={getTestID('hours')} style={styles.hours}>{`Working Hrs: ${workingHours}`}</Text>
        )}
        {badge && (
          <View testID={getTestID('default_container')}>
            <ProductBadge text={badge} fitsText />
          </View>
        )}
      </View>
      <View testID={getTestID('actions')} style={styles.actions}>
        <TextButton
          label="View in map"
          onPress={() => openMap('maps/search/', { api: '1', query: `${latitude},${longitude}` })}
          testID={getTestID('map_button')}
          labelTestID={getTestID('map_text')}
        />
        <TextButton
          label={action.label}
          onPress={action.onPress}
          testID={getTestID(`${action.name}_button`)}
          labelTestID={getTestID(`${action.name}_text`)}
        />
      </View>
    </View>
  );
}

const styles = createStyles(({ texts }) => ({
  store: { gap: 16 },
  details: { gap: 4 },
  name: texts.title,
  address: { ...texts.secondary, textTransform: 'capitalize' },
  hours: texts.secondary,
  actions: { flexDirection: 'row', justifyContent: 'space-between', gap: 16 },
}));

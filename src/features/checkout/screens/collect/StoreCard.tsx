import { Text, View } from 'react-native';
import { openMap } from '@/services/maps';
import { createStyles } from '@/ui/theme';
import { CommonBadge } from '@/ui/views/CommonBadge';
import { TextLink } from '@/ui/views/TextLink';
import type { CollectionStore } from '../../state/shipping';

interface Props {
  store: CollectionStore;
  /** Returns the test id for a part of the card. */
  testID: (part: string) => string;
  /** Second link, next to "View in map". */
  action: { name: 'select' | 'change'; label: string; onPress: () => void };
  /** Short label such as "DEFAULT", for the store where the shopper has collected an order before. */
  badge?: string;
}

export function StoreCard({ store, testID, action, badge }: Props) {
  const { displayName, address = {}, workingHours, geoPoint: { latitude = '', longitude = '' } = {} } = store;
  return (
    <View testID={testID('container')} style={styles.store}>
      <View testID={testID('details')} style={styles.details}>
        <Text testID={testID('name')} style={styles.name}>
          {displayName}
        </Text>
        <Text testID={testID('address')} style={styles.address}>
          {address.formattedAddress?.toLowerCase()}
        </Text>
        {!!workingHours && (
          <Text testID={testID('hours')} style={styles.hours}>{`Working Hrs: ${workingHours}`}</Text>
        )}
        {badge && (
          <View testID={testID('default_container')}>
            <CommonBadge text={badge} useAlignSelf />
          </View>
        )}
      </View>
      <View testID={testID('actions')} style={styles.actions}>
        <TextLink
          label="View in map"
          onPress={() => openMap('maps/search/', { api: '1', query: `${latitude},${longitude}` })}
          testID={testID('map_button')}
          labelTestID={testID('map_text')}
        />
        <TextLink
          label={action.label}
          onPress={action.onPress}
          testID={testID(`${action.name}_button`)}
          labelTestID={testID(`${action.name}_text`)}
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

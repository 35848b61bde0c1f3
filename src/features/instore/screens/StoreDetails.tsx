import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useRequest } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { Icon } from '@/ui/views/Icon';
import { getCurrentStore, lastVisitedStore } from '../state/store';

/** Shows the address of the store that the basket belongs to. The children appear next to it. */
export function StoreDetails({ children }: { children?: ReactNode }) {
  // Only sends a request if no store has been loaded yet, because the location check has usually loaded the current one.
  useRequest(lastVisitedStore, {}, { reload: 'never' });
  const { streetName, town } = useSelector(getCurrentStore) ?? {};
  const address = [streetName, town].filter(Boolean).join(', ');
  if (!address) return null;
  return (
    <View style={styles.row}>
      <Icon name="store" size={20} />
      <Text style={styles.address} numberOfLines={1}>
        {address}
      </Text>
      {children}
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: palette.divider,
  },
  address: { ...texts.strong, flex: 1 },
}));

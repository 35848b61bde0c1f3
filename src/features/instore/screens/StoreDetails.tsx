import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useRequest } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { Icon } from '@/ui/views/Icon';
import { getCurrentStore, lastVisitedStore } from '../state/store';

/** Names the store that the basket belongs to. What can be done there stands beside it. */
export function StoreDetails({ children }: { children?: ReactNode }) {
  useRequest(lastVisitedStore, {}, 'never');
  const { streetName, town } = useSelector(getCurrentStore) ?? {};
  const place = [streetName, town].filter(Boolean).join(', ');
  if (!place) return null;
  return (
    <View style={styles.line}>
      <Icon name="store" size={20} />
      <Text style={styles.place} numberOfLines={1}>
        {place}
      </Text>
      {children}
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: palette.divider,
  },
  place: { ...texts.strong, flex: 1 },
}));

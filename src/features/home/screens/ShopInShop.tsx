import { type RouteProp, useRoute } from '@react-navigation/native';
import { FlatList } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Routes } from '@/services/navigation/routes';
import { toList } from '@/services/records';
import { useRequest } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { LoadingOrError } from '@/ui/views/LoadingOrError';
import { shopInShopPage } from '../state/shopInShopPage';
import { CmsPageSkeleton } from './CmsPageSkeleton';
import { SearchRow } from './SearchRow';
import { ShopInShopSlot } from './ShopInShopSlot';

export default function ShopInShop() {
  const { params } = useRoute<RouteProp<Routes>>();
  const { bottom } = useSafeAreaInsets();
  const sisid = params?.sisid ?? '';
  const page = useRequest(shopInShopPage, { sisid });
  const slots = toList(page.data.slots);
  if (slots.length === 0) {
    return (
      <LoadingOrError requestState={page}>
        <CmsPageSkeleton />
      </LoadingOrError>
    );
  }
  return (
    <FlatList
      data={slots}
      ListHeaderComponent={<SearchRow eventLabel="sis" canScan />}
      renderItem={({ item, index }) => (
        <ShopInShopSlot slot={item} slotPosition={index + 1} page="ShopInShop" />
      )}
      showsVerticalScrollIndicator={false}
      style={styles.page}
      contentContainerStyle={{ paddingBottom: bottom }}
    />
  );
}

const styles = createStyles(({ palette }) => ({
  page: { flex: 1, backgroundColor: palette.background.white },
}));

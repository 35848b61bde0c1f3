import { type RouteProp, useIsFocused, useRoute } from '@react-navigation/native';
import { useEffect } from 'react';
import { FlatList } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSelector, useStore } from 'react-redux';
import type { Routes } from '@/app/navigation/routes';
import type { RootState } from '@/app/store/reducers';
import { createStyles } from '@/ui/theme';
import { getSisPage, getSisPageResponse, sisPageInit } from '../state/sisPage';
import { Loader } from './Loader';
import { SearchRow } from './SearchRow';
import { SisComponentsWithHandlerMobile } from './ShopInShopSlot';

/** All shops share one place in the store: at its return a screen asks again if another has taken it. */
function useSisPage(sisid: string) {
  const { dispatch, getState } = useStore<RootState>();
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) return;
    const { data, fetching } = getSisPageResponse(getState());
    if (data.sisid === sisid && !fetching) return;
    dispatch(sisPageInit());
    dispatch(getSisPage({ sisid }));
  }, [isFocused, sisid, dispatch, getState]);
  return useSelector(getSisPageResponse);
}

export default function ShopInShop() {
  const { params } = useRoute<RouteProp<Routes>>();
  const { bottom } = useSafeAreaInsets();
  const sisid = params?.sisid ?? '';
  const { data, fetching } = useSisPage(sisid);
  const slots = data.sisid === sisid ? data.slots : undefined;
  if (!slots?.length) return fetching && <Loader />;
  return (
    <FlatList
      data={slots}
      ListHeaderComponent={<SearchRow eventLabel="sis" canScan />}
      renderItem={({ item, index }) => (
        <SisComponentsWithHandlerMobile slot={item} slotPosition={index + 1} page="ShopInShop" />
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

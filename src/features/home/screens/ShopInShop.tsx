import { type RouteProp, useIsFocused, useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';
import { FlatList } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSelector, useStore } from 'react-redux';
import type { Routes } from '@/services/navigation/routes';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { ScreenFailure } from '@/ui/views/ScreenFailure';
import { getSisPage, getSisPageResponse, sisPageInit } from '../state/sisPage';
import { Loader } from './Loader';
import { SearchRow } from './SearchRow';
import { SisComponentsWithHandlerMobile } from './ShopInShopSlot';

/** All shops share one place in the store: at its return a screen asks again if another has taken it. */
function useSisPage(sisid: string) {
  const { dispatch, getState } = useStore<RootState>();
  const isFocused = useIsFocused();
  const asked = useRef<string>(undefined);
  const ask = () => {
    asked.current = sisid;
    dispatch(sisPageInit());
    dispatch(getSisPage({ sisid }));
  };
  const load = useEffectEvent(() => {
    const { data, fetching } = getSisPageResponse(getState());
    if (asked.current !== sisid || data.sisid !== sisid || fetching) ask();
  });
  // Another shop is another page.
  useEffect(() => {
    if (isFocused) load();
  }, [isFocused, sisid]);
  return { ...useSelector(getSisPageResponse), ask };
}

export default function ShopInShop() {
  const { params } = useRoute<RouteProp<Routes>>();
  const { bottom } = useSafeAreaInsets();
  const sisid = params?.sisid ?? '';
  const { data, fetching, error, ask } = useSisPage(sisid);
  const slots = data.sisid === sisid ? data.slots : undefined;
  if (!slots?.length) return error ? <ScreenFailure retry={ask} /> : fetching && <Loader />;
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

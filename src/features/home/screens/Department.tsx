/** The page of a department: women, kids, the bedroom. */
import { type RouteProp, useIsFocused, useRoute } from '@react-navigation/native';
import { Fragment, useEffect, useEffectEvent } from 'react';
import { FlatList } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSelector, useStore } from 'react-redux';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { ContentBlock } from '@/features/content/screens/ContentBlock';
import { Divider } from '@/features/content/screens/Divider';
import type { CmsSlot } from '@/features/content/state/cmsPage';
import type { Routes } from '@/services/navigation/routes';
import { usePageReports } from '@/services/reports/usePageReports';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { ScreenFailure } from '@/ui/views/ScreenFailure';
import {
  departmentPageInit,
  departmentPageResponse,
  departmentSlotResponse,
  getDepartmentPage,
} from '../state/departmentPages';
import { getDepartmentSlotIds } from './departmentPageSlots';
import { Loader } from './Loader';
import { useRecommendations } from './useRecommendations';

/** What the page draws of a slot, and whether a divider follows. */
const DIVIDED = new Map([
  ['KVNBannerGridComponent', true],
  ['KVNCMSMessageCollectionComponent', true],
  ['KVNProductCarouselComponent', true],
  ['KVNTabbedBannersComponent', true],
  ['KVNTrendingCarouselComponent', true],
  ['KVNAPIComponent', false],
]);

interface Shown {
  slot: CmsSlot;
  slotPosition: number;
}

function DepartmentSlotList({ slot, slotPosition }: Shown) {
  const isTopCategories = slot.slotId?.includes('Section0ASlot');
  return slot.components?.map((component) => {
    const { componentId, type = '' } = component;
    if (!DIVIDED.has(type)) return null;
    return (
      <Fragment key={componentId}>
        <ContentBlock component={component} slot={slot} slotPosition={slotPosition} page="Department" />
        {DIVIDED.get(type) && !(isTopCategories && type === 'KVNTrendingCarouselComponent') && <Divider />}
      </Fragment>
    );
  });
}

/** Asked for once, and again at each return for as long as it could not be had. */
function useDepartmentPage(did: string) {
  const { dispatch, getState } = useStore<RootState>();
  const isFocused = useIsFocused();
  const ask = () => {
    const { fetched, error } = departmentPageResponse(getState(), did);
    if (fetched && !error) return;
    dispatch(departmentPageInit({ did }));
    dispatch(getDepartmentPage({ did }));
  };
  const load = useEffectEvent(ask);
  // Another department is another page.
  useEffect(() => {
    if (isFocused) load();
  }, [isFocused, did]);
  return { ...useSelector((state: RootState) => departmentPageResponse(state, did)), ask };
}

export default function Department() {
  const { params } = useRoute<RouteProp<Routes>>();
  const { bottom } = useSafeAreaInsets();
  const did = params?.did ?? '';
  const { fetched, error, data, ask } = useDepartmentPage(did);
  const slots = useSelector((state: RootState) => departmentSlotResponse(state, did));
  usePageReports();
  useRecommendations(data?.slots ?? [], { pageType: 'CATEGORY', type: 'CATEGORY', catlevel1Name: did });

  if (!fetched) return <Loader />;
  if (error) return <ScreenFailure retry={ask} />;

  const ids = getDepartmentSlotIds(BUILD_CONCEPT, runtimePageProps.country, 'department', did);
  const shown = ids.flatMap((id, index): Shown[] => {
    const slot = slots[id];
    return slot ? [{ slot, slotPosition: index + 1 }] : [];
  });
  return (
    <FlatList
      data={shown}
      keyExtractor={({ slotPosition }) => String(slotPosition)}
      renderItem={({ item }) => <DepartmentSlotList {...item} />}
      showsVerticalScrollIndicator={false}
      style={styles.page}
      contentContainerStyle={{ paddingBottom: bottom }}
    />
  );
}

const styles = createStyles(({ palette }) => ({
  page: { flex: 1, backgroundColor: palette.background.white },
}));

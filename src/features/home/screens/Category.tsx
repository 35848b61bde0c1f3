/** Page "Shop by Categories". It has a tab for each department, and shows the content of the selected one. */
import { useState } from 'react';
import { FlatList, Pressable, ScrollView, View } from 'react-native';
import { useSelector } from 'react-redux';
import { ContentBlock } from '@/features/content/screens/ContentBlock';
import { Divider } from '@/features/content/screens/Divider';
import type { CmsSlot } from '@/features/content/state/cmsPage';
import { usePageReportsAndMessages } from '@/services/reports/usePageReports';
import { useRequest } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { brandTint, cornerRadius } from '@/ui/theme/brand';
import { CompactText } from '@/ui/views/CompactText';
import { LoadingOrError } from '@/ui/views/LoadingOrError';
import { Skeleton } from '@/ui/views/Skeleton';
import { categoryPage, categoryTabs, getCategoryTabs } from '../state/categoryPages';
import { SearchRow } from './SearchRow';

const SUPPORTED_COMPONENTS = ['KVNCMSMessageCollectionComponent', 'KVNTrendingCarouselComponent'];
/** Messages with this layout aren't shown on this page, so they have no divider either. */
const HEADER_MESSAGE_LAYOUT = 'HEADER_DELIVERY_SHIPPING_MESSAGE_v1';

function CategorySlotRenderer({ slot, index }: { slot: CmsSlot; index: number }) {
  const component = slot.components?.[0];
  if (!component || !SUPPORTED_COMPONENTS.includes(component.type ?? '')) return null;
  return (
    <>
      {index > 0 && component.layoutType !== HEADER_MESSAGE_LAYOUT && <Divider />}
      <ContentBlock component={component} slot={slot} slotPosition={index + 1} page="Category" />
    </>
  );
}

const CategoryGridSkeleton = () => (
  <View style={styles.grid} role="status" aria-label="Loading">
    {[1, 2, 3, 4].map((row) => (
      <View key={row} style={styles.gridRow}>
        {[1, 2, 3].map((tile) => (
          <Skeleton key={tile} width="30%" height={120} />
        ))}
      </View>
    ))}
  </View>
);

function CategoryTabs() {
  const tabs = useSelector(getCategoryTabs);
  const [selectedIndex, setSelectedIndex] = useState(0);
  // After a refresh, there may be fewer tabs than before.
  const tabIndex = selectedIndex < tabs.length ? selectedIndex : 0;
  const tab = tabs[tabIndex];
  const tabsRequest = useRequest(categoryTabs, {});
  const pageRequest = useRequest(categoryPage, tab && { selectedDeptUrl: tab.url ?? '' });
  const slots = tab && pageRequest.data.slots;

  const pressTab = (index: number) => {
    // A tap on the selected tab loads its page again.
    if (index === tabIndex) pageRequest.retry();
    else setSelectedIndex(index);
  };

  return (
    <>
      <View style={styles.tabs} accessibilityRole="tablist">
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.tabRow}>
          {tabs.map(({ deptName = '' }, index) => (
            <Pressable
              key={index}
              onPress={() => pressTab(index)}
              accessibilityRole="tab"
              aria-selected={index === tabIndex}
              style={[styles.tab, index === tabIndex && styles.selectedTab]}
            >
              <CompactText style={styles.tabText} numberOfLines={1}>
                {deptName}
              </CompactText>
            </Pressable>
          ))}
        </ScrollView>
      </View>
      {slots ? (
        <FlatList
          data={slots}
          keyExtractor={({ slotId }, index) => `${slotId}-${index}`}
          renderItem={({ item, index }) => <CategorySlotRenderer slot={item} index={index} />}
          showsVerticalScrollIndicator={false}
          style={styles.slots}
        />
      ) : (
        <LoadingOrError requestState={tab ? pageRequest : tabsRequest}>
          <CategoryGridSkeleton />
        </LoadingOrError>
      )}
    </>
  );
}

export default function Category() {
  usePageReportsAndMessages();
  return (
    <View style={styles.screen}>
      <SearchRow eventLabel="Homepage" />
      <CategoryTabs />
    </View>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  screen: { flex: 1, backgroundColor: palette.background.white },
  tabs: { height: 60, borderBottomWidth: 1, borderBottomColor: palette.divider },
  tabRow: { alignItems: 'center', gap: 8, paddingHorizontal: 16 },
  tab: {
    height: 44,
    paddingHorizontal: 16,
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: cornerRadius,
    borderColor: palette.border.unSelected,
  },
  selectedTab: { borderColor: palette.border.selected, backgroundColor: brandTint },
  tabText: { fontFamily: typography.fontFamilyBold, fontSize: 14, color: palette.text.primary },
  slots: { flex: 1 },
  grid: { flex: 1, marginTop: 30, gap: 10 },
  gridRow: { flexDirection: 'row', justifyContent: 'space-evenly' },
}));

/** Names under which the web shop uses this code. */
export { CategoryGridSkeleton as CategoryGridLoader, CategoryTabs as CategoryPage };

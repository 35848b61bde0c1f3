import { memo, useEffect, useState } from 'react';
import { View } from 'react-native';
import { ContentBlock } from '@/features/content/screens/ContentBlock';
import { Divider } from '@/features/content/screens/Divider';
import { SlotSeenContext } from '@/features/content/screens/useReportWhenSeen';
import type { CmsSlot } from '@/features/content/state/cmsPage';
import { createStyles } from '@/ui/theme';
import { ErrorBoundary } from '@/ui/views/ErrorBoundary';
import { VisibilitySensor } from '@/ui/views/VisibilitySensor';
import { LazySlot } from './LazySlot';
import { RecentSearchTags } from './RecentSearchTags';
import { ShopInShopSlot } from './ShopInShopSlot';

/** Types of components that the home page shows. `testName` is part of their test IDs. */
const BLOCK_OPTIONS = new Map([
  ['KVNBannerGridComponent', { testName: 'banner_grid', hasDivider: false }],
  ['KVNCMSMessageCollectionComponent', { testName: 'message_collection', hasDivider: true }],
  ['KVNTabbedBannersComponent', { testName: 'tabbed_banner', hasDivider: true }],
  ['KVNTrendingCarouselComponent', { testName: 'trending_carousel', hasDivider: true }],
  ['KVNCarouseListComponent', { testName: 'carousel_list', hasDivider: true }],
  ['KVNTagsComponent', { testName: 'tags', hasDivider: false }],
  ['KVNAPIComponent', { testName: 'api', hasDivider: false }],
]);

interface Props {
  slot: CmsSlot;
  /** Position on the page, starting at 1. */
  slotPosition: number;
}

/** Shows a slot of the home page. Except for a shop-in-shop, it only shows the slot's first component. */
function SlotContent({ slot, slotPosition }: Props) {
  const slotProps = { slot, slotPosition, page: 'UberHome' } as const;
  if (slot.type === 'KVNSisComponent') {
    return (
      <>
        <ShopInShopSlot {...slotProps} />
        <Divider testID="uber_home_page_message_collection_component_divider" />
      </>
    );
  }

  const [component] = slot.components ?? [];
  const options = BLOCK_OPTIONS.get(component?.type ?? '');
  if (!component || !options) return null;
  const { testName, hasDivider } = options;
  const Block = component.type === 'KVNTagsComponent' ? RecentSearchTags : ContentBlock;
  const isDepartmentCarousel = slot.slotId?.includes('HomePage-uberhome-mobile-v2-DepartmentCarousel');
  return (
    <>
      <View
        testID={`uber_home_page_${testName}_component_container`}
        style={component.type === 'KVNTabbedBannersComponent' && styles.tabbedBanners}
      >
        <Block component={component} {...slotProps} />
      </View>
      {hasDivider && !isDepartmentCarousel && (
        <Divider testID={`uber_home_page_${testName}_component_divider`} />
      )}
    </>
  );
}

/** A slot counts as seen after this height of it has been visible for this time. */
const MIN_VISIBILITY = { points: 20, milliseconds: 200 };

/** Lets the blocks in a slot know when the shopper has seen the slot. */
function WatchedSlot(props: Props) {
  const [isInView, setInView] = useState(false);
  const [isSeen, setSeen] = useState(false);
  useEffect(() => {
    if (isSeen || !isInView) return;
    const timer = setTimeout(() => setSeen(true), MIN_VISIBILITY.milliseconds);
    return () => clearTimeout(timer);
  }, [isSeen, isInView]);
  return (
    <VisibilitySensor threshold={-MIN_VISIBILITY.points} onChange={isSeen ? undefined : setInView}>
      <SlotSeenContext value={isSeen}>
        <ErrorBoundary>
          <SlotContent {...props} />
        </ErrorBoundary>
      </SlotSeenContext>
    </VisibilitySensor>
  );
}

export const HomeSlot = memo((props: Props) => (
  // This view stays when the content replaces the placeholder, because iPhones use its position to keep the page in
  // place.
  <View>
    <LazySlot position={props.slotPosition}>
      <WatchedSlot {...props} />
    </LazySlot>
  </View>
));

const styles = createStyles(() => ({
  tabbedBanners: { marginBottom: 16 },
}));

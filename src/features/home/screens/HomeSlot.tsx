import { memo, startTransition, useEffect, useState } from 'react';
import { View } from 'react-native';
import { ContentBlock } from '@/features/content/screens/ContentBlock';
import { Divider } from '@/features/content/screens/Divider';
import { StableHeightView } from '@/features/content/screens/StableHeightView';
import { SlotSeenContext } from '@/features/content/screens/useReportWhenSeen';
import type { CmsSlot } from '@/features/content/state/cmsPage';
import { createStyles } from '@/ui/theme';
import { ErrorBoundary } from '@/ui/views/ErrorBoundary';
import { VisibilitySensor } from '@/ui/views/VisibilitySensor';
import { KVNTagsComponent } from './KVNTagsComponent';
import { SisComponentsWithHandlerMobile } from './ShopInShopSlot';

/** Types of components that the home page shows: their names in test IDs, and whether a divider follows them. */
const COMPONENT_KINDS = new Map([
  ['KVNBannerGridComponent', { name: 'banner_grid', isDivided: false }],
  ['KVNCMSMessageCollectionComponent', { name: 'message_collection', isDivided: true }],
  ['KVNTabbedBannersComponent', { name: 'tabbed_banner', isDivided: true }],
  ['KVNTrendingCarouselComponent', { name: 'trending_carousel', isDivided: true }],
  ['KVNCarouseListComponent', { name: 'carousel_list', isDivided: true }],
  ['KVNTagsComponent', { name: 'tags', isDivided: false }],
  ['KVNAPIComponent', { name: 'api', isDivided: false }],
]);

interface Props {
  slot: CmsSlot;
  /** Position on the page, starting at 1. */
  slotPosition: number;
}

/** Shows the content of a slot. The slot's first component decides how it looks. */
function SlotContent({ slot, slotPosition }: Props) {
  const slotProps = { slot, slotPosition, page: 'UberHome' } as const;
  if (slot.type === 'KVNSisComponent') {
    return (
      <>
        <SisComponentsWithHandlerMobile {...slotProps} />
        <Divider testID="uber_home_page_message_collection_component_divider" />
      </>
    );
  }

  const [component] = slot.components ?? [];
  const kind = COMPONENT_KINDS.get(component?.type ?? '');
  if (!component || !kind) return null;
  const { name, isDivided } = kind;
  const Block = name === 'tags' ? KVNTagsComponent : ContentBlock;
  const Container = name === 'api' ? StableHeightView : View;
  const isDepartmentCarousel = slot.slotId?.includes('HomePage-uberhome-mobile-v2-DepartmentCarousel');
  return (
    <>
      <Container
        testID={`uber_home_page_${name}_component_container`}
        style={name === 'tabbed_banner' && styles.apart}
      >
        <Block component={component} {...slotProps} />
      </Container>
      {isDivided && !isDepartmentCarousel && <Divider testID={`uber_home_page_${name}_component_divider`} />}
    </>
  );
}

/** Number of slots that may be visible when the page opens. */
const INITIAL_SLOT_COUNT = 3;

/** Height and time for which a slot must be visible before it counts as seen by the shopper. */
const MIN_VISIBILITY = { points: 20, milliseconds: 200 };

/**
 * Slot of the home page. Its content is only rendered when the shopper has scrolled close to it, and with low priority,
 * so that scrolling stays smooth.
 */
export const HomeSlot = memo((props: Props) => {
  const [isNear, setNear] = useState(props.slotPosition <= INITIAL_SLOT_COUNT);
  const [isInView, setInView] = useState(false);
  const [isSeen, setSeen] = useState(false);
  useEffect(() => {
    if (isSeen || !isInView) return;
    const timer = setTimeout(() => setSeen(true), MIN_VISIBILITY.milliseconds);
    return () => clearTimeout(timer);
  }, [isSeen, isInView]);

  if (!isNear) {
    return (
      <VisibilitySensor threshold={300} triggerOnce onChange={() => startTransition(() => setNear(true))}>
        <View style={styles.placeholder} />
      </VisibilitySensor>
    );
  }
  return (
    <VisibilitySensor threshold={-MIN_VISIBILITY.points} onChange={isSeen ? undefined : setInView}>
      <SlotSeenContext value={isSeen}>
        <ErrorBoundary>
          <SlotContent {...props} />
        </ErrorBoundary>
      </SlotSeenContext>
    </VisibilitySensor>
  );
});

const styles = createStyles(({ palette }) => ({
  apart: { marginBottom: 16 },
  placeholder: { height: 250, backgroundColor: palette.background.lightGrey },
}));

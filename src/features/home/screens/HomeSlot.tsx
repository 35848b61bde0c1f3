import { memo, startTransition, useEffect, useState } from 'react';
import { View } from 'react-native';
import { ContentBlock } from '@/features/content/screens/ContentBlock';
import { Divider } from '@/features/content/screens/Divider';
import { PlaceSeen } from '@/features/content/screens/useSeen';
import { WidgetRoom } from '@/features/content/screens/WidgetRoom';
import type { CmsSlot } from '@/features/content/state/cmsPage';
import { createStyles } from '@/ui/theme';
import { ErrorBoundary } from '@/ui/views/ErrorBoundary';
import { VisibilitySensor } from '@/ui/views/VisibilitySensor';
import { KVNTagsComponent } from './KVNTagsComponent';
import { SisComponentsWithHandlerMobile } from './ShopInShopSlot';

/** What the home page draws, and whether a divider follows. */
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
  /** From 1. */
  slotPosition: number;
}

/** The slot's first component says what it is. */
function SlotContent({ slot, slotPosition }: Props) {
  const common = { slot, slotPosition, page: 'UberHome' } as const;
  if (slot.type === 'KVNSisComponent') {
    return (
      <>
        <SisComponentsWithHandlerMobile {...common} />
        <Divider testID="uber_home_page_message_collection_component_divider" />
      </>
    );
  }

  const [component] = slot.components ?? [];
  const kind = COMPONENT_KINDS.get(component?.type ?? '');
  if (!component || !kind) return null;
  const { name, isDivided } = kind;
  const Block = name === 'tags' ? KVNTagsComponent : ContentBlock;
  const Frame = name === 'api' ? WidgetRoom : View;
  const isJoined = slot.slotId?.includes('HomePage-uberhome-mobile-v2-DepartmentCarousel');
  return (
    <>
      <Frame
        testID={`uber_home_page_${name}_component_container`}
        style={name === 'tabbed_banner' && styles.apart}
      >
        <Block component={component} {...common} />
      </Frame>
      {isDivided && !isJoined && <Divider testID={`uber_home_page_${name}_component_divider`} />}
    </>
  );
}

/** How many slots a first look can reach. */
const INITIAL_SLOT_COUNT = 3;

/** How much of a slot must be in view, and for how long, before the shopper has seen it. */
const MIN_VISIBILITY = { points: 20, milliseconds: 200 };

/** Drawn when the shopper comes near, and from then on; bit by bit, for they may be scrolling. */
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
        <View style={styles.place} />
      </VisibilitySensor>
    );
  }
  return (
    <VisibilitySensor threshold={-MIN_VISIBILITY.points} onChange={isSeen ? undefined : setInView}>
      <PlaceSeen value={isSeen}>
        <ErrorBoundary>
          <SlotContent {...props} />
        </ErrorBoundary>
      </PlaceSeen>
    </VisibilitySensor>
  );
});

const styles = createStyles(({ palette }) => ({
  apart: { marginBottom: 16 },
  place: { height: 250, backgroundColor: palette.background.lightGrey },
}));

import { type ComponentType, lazy, Suspense } from 'react';
import { View } from 'react-native';
import { ErrorBoundary } from '@/ui/views/ErrorBoundary';
import { type BlockProps, PLACEHOLDER_HEIGHT } from './blocks';
import { KVNBannerGrid } from './KVNBannerGrid';
import { KVNCarouselList } from './KVNCarouselList';
import { KVNCMSMessageCollection } from './KVNCMSMessageCollection';
import { KVNTrendingCarousel } from './KVNTrendingCarousel';
import { KvnTabbedBanners } from './KvnTabbedBanners';

const KVNAPIComponent = lazy(() => import('./KVNAPIComponent'));
const KVNProductCarousel = lazy(() => import('./KVNProductCarousel'));

const BLOCKS = new Map<string, ComponentType<BlockProps>>([
  ['KVNAPIComponent', KVNAPIComponent],
  ['KVNBannerGridComponent', KVNBannerGrid],
  ['KVNCarouseListComponent', KVNCarouselList],
  ['KVNCMSMessageCollectionComponent', KVNCMSMessageCollection],
  ['KVNProductCarouselComponent', KVNProductCarousel],
  ['KVNTabbedBannersComponent', KvnTabbedBanners],
  ['KVNTrendingCarouselComponent', KVNTrendingCarousel],
]);

/**
 * Shows a component of a CMS page, or nothing if its type is unknown. Each page chooses the types that it shows, and
 * puts dividers between the blocks.
 */
export function ContentBlock(props: BlockProps) {
  const Block = BLOCKS.get(props.component.type ?? '');
  return (
    Block && (
      <ErrorBoundary>
        {/* Without any height, the blocks below would move close to the window, and load their images too early. */}
        <Suspense fallback={<View style={{ height: PLACEHOLDER_HEIGHT }} />}>
          <Block {...props} />
        </Suspense>
      </ErrorBoundary>
    )
  );
}

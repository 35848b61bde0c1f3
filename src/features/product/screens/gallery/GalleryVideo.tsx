import { useState } from 'react';
import { createStyles } from '@/ui/theme';
import { CachedVideoPlayer } from '@/ui/video/CachedVideoPlayer';
import { VisibilitySensor } from '@/ui/views/VisibilitySensor';
import type { GalleryPage } from './galleryPages';

interface Props {
  page: GalleryPage;
  /** Whether the video is on the current page, and nothing covers the gallery. */
  canPlay: boolean;
  testID: string;
}

/** Video in the gallery that plays only while the shopper can see it. */
export function GalleryVideo({ page, canPlay, testID }: Props) {
  const [isVisible, setVisible] = useState(false);
  return (
    <VisibilitySensor onChange={setVisible} style={styles.page}>
      <CachedVideoPlayer
        uri={page.videoUrl}
        thumbnailUrl={page.thumbnailUrl}
        isInView={canPlay && isVisible}
        isFromPDP
        style={styles.player}
        testID={testID}
      />
    </VisibilitySensor>
  );
}

const styles = createStyles(() => ({
  /** Is positioned absolutely, so that a portrait video doesn't make the gallery taller. */
  page: { position: 'absolute', width: '100%', height: '100%', justifyContent: 'center' },
  /** Without a minimum width, phones make the video narrower when its height is limited, and move it to the left. */
  player: { minWidth: '100%', maxHeight: '100%' },
}));

import { useState } from 'react';
import { createStyles } from '@/ui/theme';
import { CachedVideoPlayer } from '@/ui/video/CachedVideoPlayer';
import { VisibilitySensor } from '@/ui/views/VisibilitySensor';
import type { GalleryPage } from './galleryPages';

interface Props {
  page: GalleryPage;
  /** Its page is the one on show. */
  isShown: boolean;
  testID: string;
}

/** Plays while the shopper can see it. */
export function GalleryFilm({ page: { film, thumbnail }, isShown, testID }: Props) {
  const [isVisible, setVisible] = useState(false);
  return (
    <VisibilitySensor onChange={setVisible} style={styles.page}>
      <CachedVideoPlayer
        uri={film}
        thumnailimag={thumbnail}
        playFocus={isShown && isVisible}
        isFromPDP
        style={styles.player}
        testID={testID}
      />
    </VisibilitySensor>
  );
}

const styles = createStyles(() => ({
  page: { flex: 1, justifyContent: 'center' },
  player: { maxHeight: '100%' },
}));

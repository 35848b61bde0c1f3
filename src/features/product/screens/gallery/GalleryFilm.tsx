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
  // An upright film must not make the page higher.
  page: { position: 'absolute', width: '100%', height: '100%', justifyContent: 'center' },
  /** Phones would narrow it along with its height, and leave it at the left edge. */
  player: { minWidth: '100%', maxHeight: '100%' },
}));

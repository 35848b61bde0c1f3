import { type ReactNode, startTransition, useState } from 'react';
import { PLACEHOLDER_HEIGHT } from '@/features/content/screens/blocks';
import { createStyles } from '@/ui/theme';
import { VisibilitySensor } from '@/ui/views/VisibilitySensor';

/** Number of slots that may be visible when the page opens. */
const INITIAL_SLOT_COUNT = 3;

interface Props {
  /** Position on the page, starting at 1. */
  position: number;
  children: ReactNode;
}

/**
 * Slot of a page. Its content is only rendered when the shopper has scrolled close to it, so that the visible images
 * load first, and with low priority, so that scrolling stays smooth.
 */
export function LazySlot({ position, children }: Props) {
  const [isNear, setNear] = useState(position <= INITIAL_SLOT_COUNT);
  if (isNear) return children;
  return (
    <VisibilitySensor
      threshold={300}
      triggerOnce
      onChange={() => startTransition(() => setNear(true))}
      style={styles.placeholder}
    >
      {null}
    </VisibilitySensor>
  );
}

const styles = createStyles(({ palette }) => ({
  placeholder: { height: PLACEHOLDER_HEIGHT, backgroundColor: palette.background.lightGrey },
}));

import type { ReactNode } from 'react';
import { FlatList, useWindowDimensions } from 'react-native';
import { ProductTile, type ProductTileProps } from '@/features/catalogue/screens/ProductTile';
import { createStyles } from '@/ui/theme';
import { VisibilitySensor } from '@/ui/views/VisibilitySensor';

const GAP = 8;
const PADDING = 16;
/** Number of tiles that fit side by side. The last tile is cut off, to show that the row can be scrolled. */
export const VISIBLE_TILES = 2.4;

interface Props {
  products: readonly ProductTileProps[];
  /** Called with a product's index each time half of its tile becomes visible. */
  onSeen?: (index: number) => void;
  /** Renders something below a product's tile. */
  renderBelow?: (product: ProductTileProps, index: number) => ReactNode;
  testID?: string;
  /** Returns the test id for the product at this index. */
  itemTestID?: (index: number) => string;
  /**
   * Whether the background has a colour. Each tile is then a white card, because its grey text would be hard to read.
   */
  hasColouredBackground?: boolean;
}

/** Row of product tiles that scrolls sideways. */
export function ProductCarousel({
  products,
  onSeen,
  renderBelow,
  testID,
  itemTestID,
  hasColouredBackground = false,
}: Props) {
  const window = useWindowDimensions();
  const tileWidth = Math.floor(window.width / VISIBLE_TILES);
  return (
    <FlatList
      testID={testID}
      horizontal
      keyboardShouldPersistTaps="handled"
      data={products}
      keyExtractor={({ id }, index) => `${id}_${index}`}
      renderItem={({ item, index }) => (
        <VisibilitySensor
          testID={itemTestID?.(index)}
          // A product counts as seen when half of its tile is in the window.
          threshold={-tileWidth / 2}
          onChange={(isVisible) => isVisible && onSeen?.(index)}
          style={{ width: tileWidth }}
        >
          <ProductTile
            {...item}
            isCard={hasColouredBackground}
            style={[styles.tile, hasColouredBackground && styles.card]}
          />
          {renderBelow?.(item, index)}
        </VisibilitySensor>
      )}
      // Further tiles are rendered when the shopper scrolls towards them.
      initialNumToRender={3}
      windowSize={3}
      getItemLayout={(_, index) => ({
        index,
        length: tileWidth,
        offset: PADDING + index * (tileWidth + GAP),
      })}
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.row}
    />
  );
}

const styles = createStyles(({ palette }) => ({
  row: { paddingHorizontal: PADDING, gap: GAP },
  /** Makes all tiles in the row equally high. */
  tile: { flexGrow: 1 },
  card: { backgroundColor: palette.background.white },
}));

import type { ReactNode } from 'react';
import { FlatList, useWindowDimensions } from 'react-native';
import { ProductTile, type ProductTileProps } from '@/features/catalogue/screens/ProductTile';
import { createStyles } from '@/ui/theme';
import { VisibilitySensor } from '@/ui/views/VisibilitySensor';

const GAP = 8;
const PADDING = 16;

interface Props {
  products: readonly ProductTileProps[];
  /** Called with the place of a product, from 0, whenever half of it has come into view. */
  onSeen?: (index: number) => void;
  /** What stands below the tile. */
  renderBelow?: (product: ProductTileProps, index: number) => ReactNode;
  testID?: string;
  /** Of the product at that place, from 0. */
  itemTestID?: (index: number) => string;
  /** The tiles' grey letters would be too pale there, so each gets a white card. */
  isOnColour?: boolean;
}

/** Products side by side. */
export function ProductRow({ products, onSeen, renderBelow, testID, itemTestID, isOnColour = false }: Props) {
  const window = useWindowDimensions();
  /** Part of the third tile shows that the row goes on. */
  const width = Math.floor(window.width / 2.4);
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
          threshold={-width / 2}
          onChange={(isVisible) => isVisible && onSeen?.(index)}
          style={{ width }}
        >
          <ProductTile {...item} isCard={isOnColour} style={[styles.tile, isOnColour && styles.card]} />
          {renderBelow?.(item, index)}
        </VisibilitySensor>
      )}
      // The others follow when the shopper scrolls towards them.
      initialNumToRender={3}
      windowSize={3}
      getItemLayout={(_, index) => ({ index, length: width, offset: PADDING + index * (width + GAP) })}
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.row}
    />
  );
}

const styles = createStyles(({ palette }) => ({
  row: { paddingHorizontal: PADDING, gap: GAP },
  /** All equally high. */
  tile: { flexGrow: 1 },
  card: { backgroundColor: palette.background.white },
}));

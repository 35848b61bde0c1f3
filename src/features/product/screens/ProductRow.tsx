import { Dimensions, FlatList } from 'react-native';
import { ProductTile, type ProductTileProps } from '@/features/search/screens/ProductTile';
import { createStyles } from '@/ui/theme';
import { VisibilitySensor } from '@/ui/views/VisibilitySensor';

/** Part of the third tile shows that the row goes on. */
const WIDTH = Math.floor(Dimensions.get('window').width / 2.4);

interface Props {
  products: readonly ProductTileProps[];
  /** Called with the place of a product, from 0, whenever half of it has come into view. */
  onSeen?: (index: number) => void;
  testID?: string;
}

/** Products side by side. */
export const ProductRow = ({ products, onSeen, testID }: Props) => (
  <FlatList
    testID={testID}
    horizontal
    data={products}
    keyExtractor={({ id }, index) => `${id}_${index}`}
    renderItem={({ item, index }) => (
      <VisibilitySensor threshold={-WIDTH / 2} onChange={(isVisible) => isVisible && onSeen?.(index)}>
        <ProductTile {...item} style={styles.tile} />
      </VisibilitySensor>
    )}
    showsHorizontalScrollIndicator={false}
    contentContainerStyle={styles.row}
  />
);

const styles = createStyles(() => ({
  row: { paddingHorizontal: 16, gap: 8 },
  tile: { width: WIDTH },
}));

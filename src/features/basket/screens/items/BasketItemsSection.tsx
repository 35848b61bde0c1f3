import { memo, useDeferredValue } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { getCartEntries, getTotalItems, getTotalUnitCount } from '../../state/cart';
import type { FormattedCartEntry } from '../../state/cartItems';
import { ComboCard, type ItemComponent } from './ComboCard';
import { Item } from './Item';

interface Props {
  entries: readonly FormattedCartEntry[];
  totalUnitCount: number;
  /** Component that shows one product. */
  Item: ItemComponent;
}

function BasketItemsHeader({ entries, totalUnitCount }: Omit<Props, 'Item'>) {
  const combos = entries.filter(({ isCombo }) => isCombo).length;
  return (
    <Text style={styles.title} accessibilityRole="header">
      {`${totalUnitCount} ${totalUnitCount === 1 ? 'Product' : 'Products'}`}
      {combos > 0 && <Text style={styles.combos}>{` (Including ${combos} combo)`}</Text>}
    </Text>
  );
}

/** Shows an item or a combo. Memoised, so that a change of one row doesn't render the others again. */
const Row = memo(({ entry, Item }: { entry: FormattedCartEntry; Item: ItemComponent }) => (
  <View style={styles.row}>
    {entry.isCombo ? <ComboCard entry={entry} Item={Item} /> : <Item item={entry} />}
  </View>
));

/**
 * Number of rows that are rendered first. They fill the screen, so the shopper sees the basket before the other rows
 * are ready.
 */
const INITIAL_ROWS = 8;

export function BasketItems({ entries, totalUnitCount, Item }: Props) {
  // Starts with `INITIAL_ROWS`. Once these rows are on the screen, React renders all of them.
  const maxRenderedRows = useDeferredValue(Number.POSITIVE_INFINITY, INITIAL_ROWS);
  return (
    <View>
      <BasketItemsHeader entries={entries} totalUnitCount={totalUnitCount} />
      {entries.slice(0, maxRenderedRows).map((entry) => (
        <Row key={entry.key} entry={entry} Item={Item} />
      ))}
    </View>
  );
}

export function BasketItemsSection() {
  const entries = useSelector(getCartEntries);
  const totalUnitCount = useSelector(getTotalUnitCount);
  const isEmpty = useSelector(getTotalItems) === 0;
  return !isEmpty && <BasketItems entries={entries} totalUnitCount={totalUnitCount} Item={Item} />;
}

const styles = createStyles(({ palette, texts }) => ({
  title: { ...texts.heading, paddingHorizontal: 16, paddingTop: 16 },
  combos: { ...texts.secondary, fontSize: 13 },
  row: { padding: 16, borderBottomWidth: 6, borderBottomColor: palette.background.grey1 },
}));

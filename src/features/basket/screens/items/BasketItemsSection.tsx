import { memo, useDeferredValue } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { getCartEntries, getTotalItems, gettTotalUnitCount } from '../../state/cart';
import type { FormattedCartEntry } from '../../state/cartItems';
import { Item } from './Item';
import { type ItemComponent, PromoItemCard } from './PromoItemCard';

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

/** Only renders again if its own entry has changed. */
const Row = memo(({ entry, Item }: { entry: FormattedCartEntry; Item: ItemComponent }) => (
  <View style={styles.row}>
    {entry.isCombo ? <PromoItemCard entry={entry} Item={Item} /> : <Item item={entry} />}
  </View>
));

/** Fills more than one screen. The other rows are rendered after these, so that the shopper sees the basket sooner. */
const INITIAL_ROWS = 8;

export function BasketItems({ entries, totalUnitCount, Item }: Props) {
  const rowCount = useDeferredValue(Number.POSITIVE_INFINITY, INITIAL_ROWS);
  return (
    <View>
      <BasketItemsHeader entries={entries} totalUnitCount={totalUnitCount} />
      {entries.slice(0, rowCount).map((entry) => (
        <Row key={entry.key} entry={entry} Item={Item} />
      ))}
    </View>
  );
}

export function BasketItemsSection() {
  const entries = useSelector(getCartEntries);
  const totalUnitCount = useSelector(gettTotalUnitCount);
  const isEmpty = useSelector(getTotalItems) === 0;
  return !isEmpty && <BasketItems entries={entries} totalUnitCount={totalUnitCount} Item={Item} />;
}

const styles = createStyles(({ palette, texts }) => ({
  title: { ...texts.heading, paddingHorizontal: 16, paddingTop: 16 },
  combos: { ...texts.secondary, fontSize: 13 },
  row: { padding: 16, borderBottomWidth: 6, borderBottomColor: palette.background.grey1 },
}));

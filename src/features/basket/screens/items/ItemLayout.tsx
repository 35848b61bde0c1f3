import type { ReactNode } from 'react';
import { View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { TextButton } from '@/ui/views/TextButton';

/** Space between two lines of text about an item. */
export const LINE_GAP = 6;

interface Props {
  image: ReactNode;
  /** The texts about the item. */
  children: ReactNode;
  onRemove: () => void;
  /** Link that moves the item, for example to the favourites. */
  moveLink: ReactNode;
  isSoldOut?: boolean;
}

/** Arranges the parts of an item. Used in the online basket and in the basket of a store. */
export const ItemLayout = ({ image, children, onRemove, moveLink, isSoldOut }: Props) => (
  <View>
    <View style={[styles.details, isSoldOut && styles.soldOut]}>
      {image}
      <View style={styles.texts}>{children}</View>
    </View>
    <View style={styles.actions}>
      <View style={styles.action}>
        <TextButton label="Remove" onPress={onRemove} />
      </View>
      <View style={styles.between} />
      <View style={styles.action}>{moveLink}</View>
    </View>
  </View>
);

const styles = createStyles(({ palette }) => ({
  details: { flexDirection: 'row', gap: 12 },
  soldOut: { opacity: 0.4 },
  texts: { flex: 1, gap: LINE_GAP },
  /** High enough to tap with a finger. Reaches down to the lower edge of the row. */
  actions: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    marginTop: 12,
    marginBottom: -16,
    borderTopWidth: 1,
    borderTopColor: palette.divider,
  },
  action: { flex: 1, alignItems: 'center' },
  between: { width: 1, height: 16, backgroundColor: palette.divider },
}));

import type { ReactNode } from 'react';
import { View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { TextLink } from '@/ui/views/TextLink';

/** Between the lines of what is said of a product. */
export const LINE_GAP = 6;

interface Props {
  picture: ReactNode;
  /** What is said of it. */
  children: ReactNode;
  onRemove: () => void;
  /** Where else it can go. */
  move: ReactNode;
  isSoldOut?: boolean;
}

/** A product's row, in the shop's basket and in a store's. */
export const ItemLayout = ({ picture, children, onRemove, move, isSoldOut }: Props) => (
  <View>
    <View style={[styles.details, isSoldOut && styles.soldOut]}>
      {picture}
      <View style={styles.texts}>{children}</View>
    </View>
    <View style={styles.actions}>
      <View style={styles.action}>
        <TextLink label="Remove" onPress={onRemove} />
      </View>
      <View style={styles.between} />
      <View style={styles.action}>{move}</View>
    </View>
  </View>
);

const styles = createStyles(({ palette }) => ({
  details: { flexDirection: 'row', gap: 12 },
  soldOut: { opacity: 0.4 },
  texts: { flex: 1, gap: LINE_GAP },
  /** As high as a finger needs, down to the row's lower edge. */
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

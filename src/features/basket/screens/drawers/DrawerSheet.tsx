import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { BottomSheet } from '@/ui/views/BottomSheet';
import { hideCartDrawer } from '../../state/page';

/** On either side of what a sheet holds. */
export const SHEET_MARGIN = 16;

interface Title {
  title: string;
  /** Beside the title. */
  note?: string;
}

export const SheetTitle = ({ title, note }: Title) => (
  <Text style={styles.title} accessibilityRole="header">
    {title}
    {!!note && <Text style={styles.note}>{`  ${note}`}</Text>}
  </Text>
);

interface Props extends Title {
  /** Instead of merely closing. */
  onClose?: () => void;
  children: ReactNode;
  /** Stays in view however long the rest is. */
  foot?: ReactNode;
}

export function DrawerSheet({ onClose, children, foot, ...title }: Props) {
  const dispatch = useDispatch();
  const close = () => dispatch(hideCartDrawer());
  return (
    <BottomSheet
      label={title.title}
      onClose={onClose ?? close}
      foot={foot && <View style={styles.foot}>{foot}</View>}
    >
      <View style={styles.sheet}>
        <SheetTitle {...title} />
        {children}
      </View>
    </BottomSheet>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  sheet: { paddingHorizontal: SHEET_MARGIN, paddingBottom: 16, gap: 16 },
  foot: { padding: 16, borderTopWidth: 1, borderTopColor: palette.divider },
  title: texts.heading,
  note: texts.quiet,
}));

import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { BottomSheet } from '@/ui/views/BottomSheet';
import { hideCartDrawer } from '../../state/page';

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
}

export function DrawerSheet({ onClose, children, ...title }: Props) {
  const dispatch = useDispatch();
  const close = () => dispatch(hideCartDrawer());
  return (
    <BottomSheet label={title.title} onClose={onClose ?? close}>
      <View style={styles.sheet}>
        <SheetTitle {...title} />
        {children}
      </View>
    </BottomSheet>
  );
}

const styles = createStyles(({ texts }) => ({
  sheet: { paddingHorizontal: 16, paddingBottom: 16, gap: 16 },
  title: texts.heading,
  note: texts.quiet,
}));

import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { BottomSheet } from '@/ui/views/BottomSheet';
import { hideCartDrawer } from '../../state/page';

interface Props {
  title: string;
  /** Beside the title. */
  note?: string;
  children: ReactNode;
}

export function DrawerSheet({ title, note, children }: Props) {
  const dispatch = useDispatch();
  return (
    <BottomSheet label={title} onClose={() => dispatch(hideCartDrawer())}>
      <View style={styles.sheet}>
        <Text style={styles.title} accessibilityRole="header">
          {title}
          {!!note && <Text style={styles.note}>{`  ${note}`}</Text>}
        </Text>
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

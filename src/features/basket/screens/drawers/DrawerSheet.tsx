import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { BottomSheet } from '@/ui/views/BottomSheet';
import { hideCartDrawer } from '../../state/page';

/** Horizontal padding of a sheet's content. */
export const SHEET_MARGIN = 16;

/** Note in a smaller font beside the title of a sheet. */
export const TitleNote = ({ children }: { children: string }) => (
  <Text style={styles.note}>{`  ${children}`}</Text>
);

interface Props {
  title: string;
  note?: string;
  /** Called when the shopper closes the sheet. Replaces the default, which only hides the drawer. */
  onClose?: () => void;
  /** Called for the Back button and the Escape key, instead of `onClose`. */
  onBack?: () => void;
  children: ReactNode;
  /** Content at the bottom of the sheet. It stays visible while the rest scrolls. */
  foot?: ReactNode;
}

/** Sheet with a title and a scrolling content, in which the drawers of the basket are shown. */
export function DrawerSheet({ title, note, onClose, onBack, children, foot }: Props) {
  const dispatch = useDispatch();
  const close = () => dispatch(hideCartDrawer());
  const headingWithNote = note && (
    <>
      {title}
      <TitleNote>{note}</TitleNote>
    </>
  );
  return (
    <BottomSheet
      title={title}
      header={headingWithNote ? { heading: headingWithNote } : undefined}
      onClose={onClose ?? close}
      onBack={onBack}
      footer={foot && <View style={styles.foot}>{foot}</View>}
    >
      <View style={styles.sheet}>{children}</View>
    </BottomSheet>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  sheet: { paddingHorizontal: SHEET_MARGIN, paddingBottom: 16, gap: 16 },
  foot: { padding: 16, borderTopWidth: 1, borderTopColor: palette.divider },
  note: texts.secondary,
}));

import type { ReactNode } from 'react';
import { Pressable, type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { createStyles } from '../theme';
import { CompactText } from './CompactText';
import { Overlay, type OverlayProps } from './Overlay';
import { OverlayScrollView } from './OverlayScrollView';

interface SheetProps {
  style: StyleProp<ViewStyle>;
  /** For a tap on the grip. */
  onClose?: () => void;
  pullerTestID?: string;
  children: ReactNode;
}

/** The ground of whatever comes up from the lower edge. */
export function Sheet({ style, onClose, pullerTestID, children }: SheetProps) {
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.sheet, { paddingBottom: bottom }, style]}>
      <Pressable
        testID={pullerTestID && `${pullerTestID}_container`}
        style={styles.grip}
        onPress={onClose}
        accessible={false}
        tabIndex={-1}
      >
        <View testID={pullerTestID} style={styles.puller} />
      </Pressable>
      {children}
    </View>
  );
}

export interface SheetHeadProps {
  /** What the sheet is called, and perhaps a word more. */
  heading?: ReactNode;
  headingStyle?: StyleProp<TextStyle>;
  headingTestID?: string;
  /** The way to the step before. */
  back?: ReactNode;
  /** The way out. */
  exit?: ReactNode;
  headTestID?: string;
  /** Above the heading. */
  mark?: ReactNode;
}

/** The same at the top of every sheet. */
export const SheetHead = ({
  heading,
  headingStyle,
  headingTestID,
  back,
  exit,
  headTestID,
  mark,
}: SheetHeadProps) => (
  <View testID={headTestID} style={styles.head}>
    {back}
    <View style={styles.words}>
      {mark}
      {heading && (
        <CompactText testID={headingTestID} style={[styles.heading, headingStyle]} accessibilityRole="header">
          {heading}
        </CompactText>
      )}
    </View>
    {exit}
  </View>
);

interface BottomSheetProps extends Omit<OverlayProps, 'label'>, Pick<SheetProps, 'pullerTestID'> {
  /** Its name, which stands at its top. */
  title: string;
  /** What else stands there. `null` where the name comes further down. */
  head?: SheetHeadProps | null;
  /** Stays above what scrolls. */
  notice?: ReactNode;
  /** Stays below it. */
  foot?: ReactNode;
}

/** As high as what it holds, up to most of the screen. */
export const BottomSheet = ({
  title,
  head,
  notice,
  children,
  foot,
  pullerTestID,
  ...layer
}: BottomSheetProps) => (
  <Overlay label={title} {...layer}>
    <Sheet style={styles.fitting} onClose={layer.onClose} pullerTestID={pullerTestID}>
      {head !== null && <SheetHead heading={title} {...head} />}
      {notice}
      <OverlayScrollView>{children}</OverlayScrollView>
      {foot}
    </Sheet>
  </Overlay>
);

const styles = createStyles(({ palette, texts }) => ({
  sheet: {
    borderTopLeftRadius: 24,
    borderTopRightRadius: 24,
    backgroundColor: palette.background.white,
  },
  /** Icons and words both end 16 points from the sheet's edges. */
  head: { minHeight: 44, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 8, marginBottom: 8 },
  words: { flex: 1, alignItems: 'flex-start', gap: 4, paddingHorizontal: 8 },
  heading: texts.heading,
  fitting: { maxHeight: '80%' },
  grip: { alignItems: 'center', paddingTop: 12, paddingBottom: 8 },
  puller: { width: 60, height: 4, borderRadius: 2, backgroundColor: palette.common.lightSage },
}));

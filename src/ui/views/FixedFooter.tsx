import type { ReactNode } from 'react';
import { View, type ViewProps } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { isAndroid } from '@/services/apiUtils';
import { createStyles } from '../theme';
import { COMPACT_FONT_SCALE, ControlFontScaleContext } from '../theme/fontScale';
import { useKeyboardHeight } from './useKeyboardHeight';

/**
 * Keeps its content at the bottom while the page scrolls. Its buttons grow less with the font size setting, because they
 * take space from the page. On Android, hides the content while the keyboard is open, because the keyboard would push it
 * up over the text fields.
 */
export function FixedFooter({ style, ...props }: ViewProps) {
  const hidesForKeyboard = isAndroid();
  const keyboardHeight = useKeyboardHeight(hidesForKeyboard);
  const isKeyboardOpen = keyboardHeight !== undefined;
  return (
    <ControlFontScaleContext value={COMPACT_FONT_SCALE}>
      <View {...props} style={[style, isKeyboardOpen && styles.hidden]} />
    </ControlFontScaleContext>
  );
}

interface Props {
  testID?: string;
  children: ReactNode;
}

/** White bar for buttons at the bottom of a page. */
export function FooterBar({ testID, children }: Props) {
  const { bottom } = useSafeAreaInsets();
  return (
    <FixedFooter testID={testID} style={[styles.bar, { paddingBottom: 12 + bottom }]}>
      {children}
    </FixedFooter>
  );
}

const styles = createStyles(({ palette }) => ({
  hidden: { display: 'none' },
  bar: {
    paddingHorizontal: 16,
    paddingTop: 12,
    backgroundColor: palette.background.white,
    boxShadow: '0 -2px 8px rgba(0, 0, 0, 0.08)',
  },
}));

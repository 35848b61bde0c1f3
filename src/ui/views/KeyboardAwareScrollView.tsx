import type { Ref } from 'react';
import { Keyboard, ScrollView, type ScrollViewProps } from 'react-native';
import { useKeyboardHandler } from './useKeyboardHandler';

interface Props extends ScrollViewProps {
  ref?: Ref<ScrollView>;
  enableKeyboardHandling?: boolean;
  /** Below the content, on top of the keyboard's height. */
  keyboardPadding?: number;
  /** Below the view while the keyboard shows. */
  keyboardGap?: number;
}

/** For forms: every field can be scrolled above the keyboard. */
export function KeyboardAwareScrollView({
  enableKeyboardHandling = true,
  keyboardPadding = 50,
  keyboardGap = 16,
  testID,
  style,
  contentContainerStyle,
  ...props
}: Props) {
  const keyboardHeight = useKeyboardHandler(enableKeyboardHandling);
  const isKeyboardVisible = keyboardHeight !== undefined;
  return (
    <ScrollView
      testID={testID || 'keyboard_aware_scroll_view'}
      showsVerticalScrollIndicator={enableKeyboardHandling}
      keyboardShouldPersistTaps="handled"
      // Only a drag may take the focus from a field. In a browser, "on-drag" means any scrolling.
      onScrollBeginDrag={enableKeyboardHandling ? Keyboard.dismiss : undefined}
      automaticallyAdjustKeyboardInsets={enableKeyboardHandling}
      {...props}
      style={[style, isKeyboardVisible && { marginBottom: keyboardGap }]}
      contentContainerStyle={[
        contentContainerStyle,
        enableKeyboardHandling && { paddingBottom: isKeyboardVisible ? keyboardHeight + keyboardPadding : 8 },
      ]}
    />
  );
}

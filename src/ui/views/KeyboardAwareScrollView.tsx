import type { Ref } from 'react';
import { Keyboard, ScrollView, type ScrollViewProps } from 'react-native';
import { useKeyboardHandler } from './useKeyboardHandler';

interface Props extends ScrollViewProps {
  ref?: Ref<ScrollView>;
  enableKeyboardHandling?: boolean;
  /** Space between the content and the keyboard, in points. */
  keyboardPadding?: number;
  /** Margin below the scroll view while the keyboard is open, in points. */
  keyboardGap?: number;
}

/** Scroll view for forms. Every text field can be scrolled above the open keyboard. */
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
      // Closes the keyboard when the shopper drags. `keyboardDismissMode` would react to any scrolling in a browser.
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

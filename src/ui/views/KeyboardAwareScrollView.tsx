import type { Ref } from 'react';
import { Keyboard, ScrollView, type ScrollViewProps } from 'react-native';
import { useKeyboardHeight } from './useKeyboardHeight';

/** Space below the content while the keyboard is closed, in points. */
const DEFAULT_PADDING = 8;

interface Props extends ScrollViewProps {
  ref?: Ref<ScrollView>;
  enableKeyboardHandling?: boolean;
  /** Space between the content and the keyboard, in points. */
  keyboardPadding?: number;
  /** Margin below the scroll view while the keyboard is open, in points. */
  keyboardGap?: number;
}

/**
 * Scroll view for forms. The padding below the content lets the shopper scroll every text field above the open keyboard.
 * An iPhone also scrolls to the focused field by itself.
 */
export function KeyboardAwareScrollView({
  enableKeyboardHandling = true,
  keyboardPadding = 50,
  keyboardGap = 16,
  testID,
  style,
  contentContainerStyle,
  ...props
}: Props) {
  const keyboardHeight = useKeyboardHeight(enableKeyboardHandling);
  const isKeyboardOpen = keyboardHeight !== undefined;
  const paddingBottom = isKeyboardOpen ? keyboardHeight + keyboardPadding : DEFAULT_PADDING;
  return (
    <ScrollView
      testID={testID || 'keyboard_aware_scroll_view'}
      showsVerticalScrollIndicator={enableKeyboardHandling}
      keyboardShouldPersistTaps="handled"
      // Closes the keyboard when the shopper drags. `keyboardDismissMode` would react to any scrolling in a browser.
      onScrollBeginDrag={enableKeyboardHandling ? Keyboard.dismiss : undefined}
      // Only exists on iPhones.
      automaticallyAdjustKeyboardInsets={enableKeyboardHandling}
      {...props}
      style={[style, isKeyboardOpen && { marginBottom: keyboardGap }]}
      contentContainerStyle={[contentContainerStyle, enableKeyboardHandling && { paddingBottom }]}
    />
  );
}

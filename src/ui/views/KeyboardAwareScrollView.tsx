import { type Ref, useEffect, useState } from 'react';
import { Keyboard, type KeyboardEvent, ScrollView, type ScrollViewProps } from 'react-native';
import { isIOS } from '@/services/apiUtils';

/** The height of the keyboard while it shows and is to be heeded. */
function useKeyboardHandler(enabled: boolean) {
  const [keyboardHeight, setKeyboardHeight] = useState<number>();
  useEffect(() => {
    if (!enabled) return;
    const [shows, hides] = isIOS()
      ? (['keyboardWillShow', 'keyboardWillHide'] as const)
      : (['keyboardDidShow', 'keyboardDidHide'] as const);
    const listeners = [
      Keyboard.addListener(shows, ({ endCoordinates }: KeyboardEvent) =>
        setKeyboardHeight(endCoordinates.height),
      ),
      Keyboard.addListener(hides, () => setKeyboardHeight(undefined)),
    ];
    return () => {
      for (const listener of listeners) listener.remove();
    };
  }, [enabled]);
  return enabled ? keyboardHeight : undefined;
}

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

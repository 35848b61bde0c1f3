import { useEffect, useRef } from 'react';
import { Keyboard, ScrollView, type ScrollViewProps, TextInput } from 'react-native';
import { isIOS } from '@/services/apiUtils';

/** Space below a text field for its frame and its error message, in points. */
const FIELD_MARGIN = 40;

/**
 * Scrolling content of an overlay. When the keyboard opens, the overlay shrinks, and may then hide the focused text
 * field. Android scrolls to the field by itself. On iPhones, this component does it.
 */
export function OverlayScrollView(props: Omit<ScrollViewProps, 'onScroll'>) {
  const list = useRef<ScrollView>(null);
  const scrollOffset = useRef(0);
  useEffect(() => {
    if (!isIOS()) return;
    const scrollToFocusedField = () =>
      TextInput.State.currentlyFocusedInput()?.measureInWindow((_x, fieldTop, _width, fieldHeight) =>
        list.current?.getNativeScrollRef()?.measureInWindow((_left, listTop, _w, listHeight) => {
          const hiddenHeight = fieldTop + fieldHeight + FIELD_MARGIN - (listTop + listHeight);
          if (hiddenHeight > 0) list.current?.scrollTo({ y: scrollOffset.current + hiddenHeight });
        }),
      );
    const listener = Keyboard.addListener('keyboardDidShow', scrollToFocusedField);
    return () => listener.remove();
  }, []);
  return (
    <ScrollView
      ref={list}
      keyboardShouldPersistTaps="handled"
      scrollEventThrottle={16}
      {...props}
      onScroll={({ nativeEvent }) => {
        scrollOffset.current = nativeEvent.contentOffset.y;
      }}
    />
  );
}

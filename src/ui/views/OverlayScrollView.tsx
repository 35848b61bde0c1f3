import { useEffect, useRef } from 'react';
import { type HostInstance, Keyboard, ScrollView, type ScrollViewProps, TextInput } from 'react-native';
import { isIOS } from '@/services/apiUtils';

/** Space below a text field for its frame and its error message, in points. */
const FIELD_MARGIN = 40;

/** Calls `onMeasured` with the position of the view's lower edge in the window. */
const measureLowerEdge = (
  view: Pick<HostInstance, 'measureInWindow'> | null | undefined,
  onMeasured: (lowerEdge: number) => void,
) => view?.measureInWindow((_left, top, _width, height) => onMeasured(top + height));

/**
 * Scrolling content of an overlay, which keeps the focused text field visible above the keyboard. When the keyboard
 * opens, the overlay shrinks, and may hide the field. Android then scrolls to the field by itself, but iPhones don't.
 */
export function OverlayScrollView(props: Omit<ScrollViewProps, 'onScroll'>) {
  const list = useRef<ScrollView>(null);
  const scrollOffset = useRef(0);
  useEffect(() => {
    if (!isIOS()) return;
    const scrollToFocusedField = () =>
      measureLowerEdge(TextInput.State.currentlyFocusedInput(), (fieldEdge) =>
        measureLowerEdge(list.current?.getNativeScrollRef(), (listEdge) => {
          const hiddenHeight = fieldEdge + FIELD_MARGIN - listEdge;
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
      // Remembers the position, because a scroll view can't be asked for it.
      onScroll={({ nativeEvent }) => {
        scrollOffset.current = nativeEvent.contentOffset.y;
      }}
    />
  );
}

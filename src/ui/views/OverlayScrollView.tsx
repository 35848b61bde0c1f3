import { useEffect, useRef } from 'react';
import { Keyboard, ScrollView, type ScrollViewProps, TextInput } from 'react-native';
import { isIOS } from '@/services/apiUtils';

/** For the frame of the field and what is wrong with it. */
const GAP = 40;

/**
 * The part of a layer that scrolls. Its layer ends above the keyboard, which leaves it less room: Android then brings
 * the field that is being filled in back into view by itself, an iPhone doesn't.
 */
export function OverlayScrollView(props: Omit<ScrollViewProps, 'onScroll'>) {
  const list = useRef<ScrollView>(null);
  const offset = useRef(0);
  useEffect(() => {
    if (!isIOS()) return;
    const listener = Keyboard.addListener('keyboardDidShow', () => {
      TextInput.State.currentlyFocusedInput()?.measureInWindow((_x, top, _width, height) =>
        list.current?.getNativeScrollRef()?.measureInWindow((_left, edge, _w, visible) => {
          const covered = top + height + GAP - edge - visible;
          if (covered > 0) list.current?.scrollTo({ y: offset.current + covered });
        }),
      );
    });
    return () => listener.remove();
  }, []);
  return (
    <ScrollView
      ref={list}
      keyboardShouldPersistTaps="handled"
      scrollEventThrottle={16}
      {...props}
      onScroll={({ nativeEvent }) => {
        offset.current = nativeEvent.contentOffset.y;
      }}
    />
  );
}

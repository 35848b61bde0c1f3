import {
  type ReactNode,
  type Ref,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { ScrollView, useWindowDimensions, View } from 'react-native';
import { getHiddenProps } from '@/ui/views/Overlay';

export interface PagerHandle {
  /** Shows a page without an animation. */
  showPage(index: number): void;
}

interface Props {
  ref: Ref<PagerHandle>;
  /** Label for screen readers. */
  label: string;
  currentIndex: number;
  pageCount: number;
  /** Called when the shopper has swiped to another page. */
  onPageChange: (index: number) => void;
  renderPage: (index: number) => ReactNode;
}

/** Pages that the shopper swipes through. Only the current page and its neighbours are rendered. */
export function Pager({ ref, label, currentIndex, pageCount, onPageChange, renderPage }: Props) {
  const scrollView = useRef<ScrollView>(null);
  const window = useWindowDimensions();
  const [width, setWidth] = useState(window.width);

  const showPage = (index: number) => scrollView.current?.scrollTo({ x: index * width, animated: false });
  useImperativeHandle(ref, () => ({ showPage }));
  // Skips the first page, which is visible without scrolling. Scrolling would force a slow layout of the whole screen.
  const scrollToCurrentPage = useEffectEvent(() => currentIndex > 0 && showPage(currentIndex));
  useLayoutEffect(() => {
    scrollToCurrentPage();
  }, [width]);

  return (
    <ScrollView
      // The key creates a new view when the width changes. Otherwise Android scrolls before the pages have their new
      // width.
      key={Math.round(width)}
      ref={scrollView}
      role="group"
      aria-label={label}
      horizontal
      keyboardShouldPersistTaps="handled"
      // Lets the view receive the focus, so that the arrow keys change the page.
      tabIndex={0}
      pagingEnabled
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={16}
      // In browsers, the width is 0 while another screen covers this one.
      onLayout={({ nativeEvent }) => nativeEvent.layout.width > 0 && setWidth(nativeEvent.layout.width)}
      onScroll={({ nativeEvent }) => {
        const index = Math.round(nativeEvent.contentOffset.x / width);
        if (index !== currentIndex && index >= 0 && index < pageCount) onPageChange(index);
      }}
    >
      {Array.from({ length: pageCount }, (_, index) => (
        <View
          key={index}
          testID={`pdp_images_image_${index}`}
          style={{ width, flexGrow: 1 }}
          {...getHiddenProps(index !== currentIndex)}
        >
          {Math.abs(index - currentIndex) <= 1 && renderPage(index)}
        </View>
      ))}
    </ScrollView>
  );
}

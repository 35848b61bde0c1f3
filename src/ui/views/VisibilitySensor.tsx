import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { usePageFocusCheck } from '../pageFocus';
import { watchVisibility } from './watchVisibility';

interface Props {
  /** Called when the content becomes visible or hidden. Without this function, the content isn't watched. */
  onChange?: (isVisible: boolean) => void;
  /** Content also counts as visible up to this many points outside the window. */
  threshold?: number;
  /** Reports only the first time that the content becomes visible. */
  triggerOnce?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  children: ReactNode;
}

/** Reports when its content becomes visible in the window, and when it is hidden again. */
export function VisibilitySensor({ onChange, threshold = 0, triggerOnce = false, children, ...view }: Props) {
  const container = useRef<View>(null);
  const isWatched = onChange !== undefined;
  const reportChange = useEffectEvent((isVisible: boolean) => onChange?.(isVisible));
  const isPageFocused = usePageFocusCheck();
  useEffect(() => {
    if (!isWatched || !container.current) return;
    const handleChange = (isVisible: boolean) => {
      if (triggerOnce && !isVisible) return;
      if (triggerOnce) stopWatching();
      reportChange(isVisible);
    };
    const stopWatching = watchVisibility(container.current, threshold, handleChange, isPageFocused);
    return stopWatching;
  }, [isWatched, threshold, triggerOnce, isPageFocused]);
  return (
    <View ref={container} collapsable={false} {...view}>
      {children}
    </View>
  );
}

import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { watchVisibility } from './visibility';

interface Props {
  onChange: (isVisible: boolean) => void;
  /** How many points outside the window still count. */
  threshold?: number;
  /** Reports no more than the first time that the content comes into view. */
  triggerOnce?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Tells when its content comes into the window and when it leaves it. */
export function VisibilitySensor({ onChange, threshold = 0, triggerOnce = false, style, children }: Props) {
  const view = useRef<View>(null);
  const change = useEffectEvent(onChange);
  useEffect(() => {
    if (!view.current) return;
    const stop = watchVisibility(view.current, threshold, (isVisible) => {
      if (triggerOnce && !isVisible) return;
      if (triggerOnce) stop();
      change(isVisible);
    });
    return stop;
  }, [threshold, triggerOnce]);
  return (
    <View ref={view} collapsable={false} style={style}>
      {children}
    </View>
  );
}

import { useIsFocused } from '@react-navigation/native';
import { createContext, use, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { View, type ViewProps } from 'react-native';
import { createStyles } from '@/ui/theme';
import { Skeleton } from '@/ui/views/Skeleton';

/** Function with which a widget fixes the height of the `StableHeightView` around it, or releases it again. */
const KeepHeightContext = createContext<(isFixed: boolean) => void>(() => {});

/**
 * View around a widget. It keeps its height while the widget reloads, so that the page below doesn't jump. The widget
 * must call `useKeepHeight`.
 */
export function StableHeightView({ style, children, ...view }: ViewProps) {
  const lastHeight = useRef(0);
  const [minHeight, setMinHeight] = useState(0);
  const setHeightFixed = (isFixed: boolean) => setMinHeight(isFixed ? lastHeight.current : 0);
  return (
    <KeepHeightContext value={setHeightFixed}>
      <View
        {...view}
        style={[style, { minHeight }]}
        onLayout={({ nativeEvent }) => {
          lastHeight.current = nativeEvent.layout.height;
        }}
      >
        {minHeight > 0 && (
          <View style={styles.skeleton}>
            <Skeleton width="100%" height="100%" />
          </View>
        )}
        {children}
      </View>
    </KeepHeightContext>
  );
}

/**
 * Fixes the height of the `StableHeightView` around a widget when the shopper leaves the page, and releases it when the
 * widget has loaded again. For widgets that reload at each visit.
 */
export function useKeepHeight(isLoading: boolean) {
  const isFocused = useIsFocused();
  const setHeightFixed = useEffectEvent(use(KeepHeightContext));
  useLayoutEffect(() => {
    if (!isFocused) setHeightFixed(true);
  }, [isFocused]);
  useLayoutEffect(() => {
    if (!isLoading) setHeightFixed(false);
  }, [isLoading]);
}

const styles = createStyles(() => ({
  skeleton: { position: 'absolute', top: 16, right: 16, bottom: 16, left: 16 },
}));

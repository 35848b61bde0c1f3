import { useIsFocused } from '@react-navigation/native';
import { createContext, use, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { View, type ViewProps } from 'react-native';
import { createStyles } from '@/ui/theme';
import { Skeleton } from '@/ui/views/Skeleton';

/** Function with which a widget makes the `StableHeightView` around it keep its current height, or shrink again. */
const SetHeightKeptContext = createContext<(isKept: boolean) => void>(() => {});

/** Keeps a widget's height while the widget reloads, so that the page below doesn't jump. */
export function StableHeightView({ style, children, ...view }: ViewProps) {
  const lastHeight = useRef(0);
  const [minHeight, setMinHeight] = useState(0);
  const setHeightKept = (isKept: boolean) => setMinHeight(isKept ? lastHeight.current : 0);
  return (
    <SetHeightKeptContext value={setHeightKept}>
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
    </SetHeightKeptContext>
  );
}

/**
 * Keeps the height of a widget inside a `StableHeightView` from when the shopper leaves the page until the next
 * response has arrived. For widgets that reload at each visit.
 */
export function useStableHeight(fetching: boolean) {
  const isFocused = useIsFocused();
  const setHeightKept = useEffectEvent(use(SetHeightKeptContext));
  useLayoutEffect(() => {
    if (!isFocused) setHeightKept(true);
  }, [isFocused]);
  useLayoutEffect(() => {
    if (!fetching) setHeightKept(false);
  }, [fetching]);
}

const styles = createStyles(() => ({
  skeleton: { position: 'absolute', top: 16, right: 16, bottom: 16, left: 16 },
}));

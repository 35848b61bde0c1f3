import { useIsFocused } from '@react-navigation/native';
import { createContext, use, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { View, type ViewProps } from 'react-native';
import { createStyles } from '@/ui/theme';
import { Skeleton } from '@/ui/views/Skeleton';

const KeepHeightContext = createContext<(isKept: boolean) => void>(() => {});

/** What a widget shows is over with each visit. Its room stays until the next has an answer, so the page stands still. */
export function WidgetRoom({ style, children, ...view }: ViewProps) {
  const height = useRef(0);
  const [minHeight, setMinHeight] = useState(0);
  const keep = (isKept: boolean) => setMinHeight(isKept ? height.current : 0);
  return (
    <KeepHeightContext value={keep}>
      <View
        {...view}
        style={[style, { minHeight }]}
        onLayout={({ nativeEvent }) => {
          height.current = nativeEvent.layout.height;
        }}
      >
        {minHeight > 0 && (
          <View style={styles.waiting}>
            <Skeleton width="100%" height="100%" />
          </View>
        )}
        {children}
      </View>
    </KeepHeightContext>
  );
}

/** For the widget in it, which asks anew at each visit. */
export function useStableHeight(fetching: boolean) {
  const isFocused = useIsFocused();
  const keep = useEffectEvent(use(KeepHeightContext));
  useLayoutEffect(() => {
    if (!isFocused) keep(true);
  }, [isFocused]);
  useLayoutEffect(() => {
    if (!fetching) keep(false);
  }, [fetching]);
}

const styles = createStyles(() => ({
  waiting: { position: 'absolute', top: 16, right: 16, bottom: 16, left: 16 },
}));

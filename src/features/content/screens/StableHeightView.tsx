import { useIsFocused } from '@react-navigation/native';
import {
  createContext,
  type ReactNode,
  use,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useState,
} from 'react';
import { View } from 'react-native';
import { readStoredValue, storeValue } from '@/services/storage';
import { createStyles } from '@/ui/theme';
import { Skeleton } from '@/ui/views/Skeleton';
import { PLACEHOLDER_HEIGHT } from './blocks';

/** Function with which a widget reports to the `StableHeightView` around it whether it is loading. */
const LoadingContext = createContext<(isLoading: boolean) => void>(() => {});

/**
 * View around a widget. It keeps its last height while the widget loads, also after a restart of the app, so that the
 * page below doesn't jump. The widget must call `useKeepHeight`. Its `name` identifies the stored height.
 */
export function StableHeightView({ name, children }: { name: string; children: ReactNode }) {
  const storageKey = `widgetHeight ${name}`;
  const isFocused = useIsFocused();
  const [isLoading, setLoading] = useState(true);
  const [lastHeight, setLastHeight] = useState<number>();
  useEffect(() => {
    // The widget may have loaded in the meantime. Its current height is newer than the stored one.
    void readStoredValue<number>(storageKey).then((height) =>
      setLastHeight((current) => current ?? Number(height)),
    );
  }, [storageKey]);
  const minHeight = isLoading ? (lastHeight ?? PLACEHOLDER_HEIGHT) : 0;
  return (
    <LoadingContext value={setLoading}>
      <View
        testID={`${name}_widget`}
        style={{ minHeight }}
        onLayout={({ nativeEvent }) => {
          // When the shopper leaves the page, some widgets become empty. Don't store that height.
          if (isLoading || !isFocused) return;
          setLastHeight(nativeEvent.layout.height);
          void storeValue(storageKey, nativeEvent.layout.height);
        }}
      >
        {minHeight > 0 && (
          <View style={styles.skeleton}>
            <Skeleton width="100%" height="100%" />
          </View>
        )}
        {children}
      </View>
    </LoadingContext>
  );
}

/**
 * Fixes the height of the `StableHeightView` around a widget when the shopper leaves the page, and releases it when the
 * widget has loaded again. For widgets that reload at each visit.
 */
export function useKeepHeight(isLoading: boolean) {
  const isFocused = useIsFocused();
  const setLoading = useEffectEvent(use(LoadingContext));
  useLayoutEffect(() => {
    if (!isFocused) setLoading(true);
  }, [isFocused]);
  useLayoutEffect(() => {
    if (!isLoading) setLoading(false);
  }, [isLoading]);
}

const styles = createStyles(() => ({
  skeleton: { position: 'absolute', top: 16, right: 16, bottom: 16, left: 16 },
}));

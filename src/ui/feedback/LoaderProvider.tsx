import type { ReactNode } from 'react';
import { useColorScheme, View } from 'react-native';
import { observableLoader } from '@/services/alerts/loader';
import { useObservable } from '@/services/useObservable';
import { createStyles } from '../theme';
import { Spinner } from '../views/Spinner';

/** Shows the loading overlay. Wraps the whole app, so that the overlay covers every screen and message. */
export function LoaderProvider({ children }: { children: ReactNode }) {
  const { isLoading } = useObservable(observableLoader);
  const isDark = useColorScheme() === 'dark';
  return (
    <>
      {children}
      {isLoading && (
        <View style={[styles.overlay, isDark && styles.dark]} accessibilityViewIsModal>
          <Spinner />
        </View>
      )}
    </>
  );
}

const styles = createStyles(() => ({
  overlay: {
    position: 'absolute',
    inset: 0,
    zIndex: 6,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255, 255, 255, 0.7)',
  },
  dark: { backgroundColor: 'rgba(0, 0, 0, 0.5)' },
}));

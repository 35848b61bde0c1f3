/** Runs up and down the scanner's window while it looks for a code. */
import { useEffect, useState } from 'react';
import { Animated, Platform, View } from 'react-native';
import { createStyles } from '@/ui/theme';

const LINE_AREA_HEIGHT = 14;

export function ScanLine({ isMoving }: { isMoving: boolean }) {
  const [place] = useState(() => new Animated.Value(0));
  const [scanAreaHeight, setScanAreaHeight] = useState(0);

  useEffect(() => {
    if (!isMoving || !scanAreaHeight) return;
    const sweep = (toValue: number) =>
      Animated.timing(place, { toValue, duration: 1300, useNativeDriver: Platform.OS !== 'web' });
    const sweeps = Animated.loop(Animated.sequence([sweep(scanAreaHeight - LINE_AREA_HEIGHT), sweep(0)]));
    sweeps.start();
    return () => sweeps.stop();
  }, [isMoving, scanAreaHeight, place]);

  return (
    <View style={styles.area} onLayout={({ nativeEvent }) => setScanAreaHeight(nativeEvent.layout.height)}>
      {isMoving && (
        <Animated.View style={[styles.band, { transform: [{ translateY: place }] }]}>
          <View style={styles.line} />
        </Animated.View>
      )}
    </View>
  );
}

const styles = createStyles(({ palette }) => ({
  area: { flex: 1 },
  band: { height: LINE_AREA_HEIGHT, paddingTop: 4, backgroundColor: `${palette.common.cyanBlue}66` },
  line: { height: 2, backgroundColor: palette.common.vividBlue },
}));

/** A line that moves up and down over the camera's image while the scanner is looking for a barcode. */
import { useEffect, useState } from 'react';
import { Animated, Platform, View } from 'react-native';
import { createStyles } from '@/ui/theme';

const LINE_AREA_HEIGHT = 14;

export function ScanLine({ isMoving }: { isMoving: boolean }) {
  const [position] = useState(() => new Animated.Value(0));
  const [scanAreaHeight, setScanAreaHeight] = useState(0);

  useEffect(() => {
    if (!isMoving || !scanAreaHeight) return;
    const moveTo = (toValue: number) =>
      Animated.timing(position, { toValue, duration: 1300, useNativeDriver: Platform.OS !== 'web' });
    const animation = Animated.loop(
      Animated.sequence([moveTo(scanAreaHeight - LINE_AREA_HEIGHT), moveTo(0)]),
    );
    animation.start();
    return () => animation.stop();
  }, [isMoving, scanAreaHeight, position]);

  return (
    <View style={styles.area} onLayout={({ nativeEvent }) => setScanAreaHeight(nativeEvent.layout.height)}>
      {isMoving && (
        <Animated.View style={[styles.band, { transform: [{ translateY: position }] }]}>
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

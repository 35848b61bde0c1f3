import { Pressable, Text } from 'react-native';
import { createStyles } from '@/ui/theme';
import { navigationRef } from '../services/navigation/navigation';

/** Button for developers that opens the list of network requests. */
export function FloatingLoggerButton() {
  return (
    <Pressable
      testID="floating_network_logger_button"
      style={styles.button}
      hitSlop={2}
      onPress={() => navigationRef.navigate('NetworkLogs', undefined)}
      accessibilityRole="button"
      accessibilityLabel="Network Logs"
    >
      <Text style={styles.symbol}>🛠</Text>
    </Pressable>
  );
}

const styles = createStyles(({ palette }) => ({
  button: {
    position: 'absolute',
    right: 20,
    bottom: 220,
    zIndex: 10,
    elevation: 10,
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 25,
    backgroundColor: palette.common.offWhite ?? '#ECEDEB',
  },
  symbol: { fontSize: 20 },
}));

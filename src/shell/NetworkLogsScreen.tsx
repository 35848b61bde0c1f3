/** Shows developers the network requests on a phone. The log begins when this screen is first opened. */
import NetworkLogger, { startNetworkLogging } from 'react-native-network-logger';
import { SafeAreaView } from 'react-native-safe-area-context';
import { createStyles } from '@/ui/theme';

// The log shows whole requests, so it leaves out those that contain card numbers or PINs.
startNetworkLogging({ ignoredPatterns: [/\/(gift-card\/(apply|balance)|payments\/offers\/validate)\b/] });

export default function NetworkLogsScreen() {
  return (
    <SafeAreaView style={styles.screen}>
      <NetworkLogger />
    </SafeAreaView>
  );
}

const styles = createStyles(({ palette }) => ({
  screen: { flex: 1, backgroundColor: palette.background.white },
}));

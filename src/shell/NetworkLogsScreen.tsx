/** For developers: the requests that the app has made on a phone since this screen was first shown. */
import NetworkLogger, { startNetworkLogging } from 'react-native-network-logger';
import { SafeAreaView } from 'react-native-safe-area-context';
import { createStyles } from '@/ui/theme';

// A log shows whole requests, and these hold the number of a card or its PIN.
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

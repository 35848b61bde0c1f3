import { Text, View } from 'react-native';
import type { AppConfig } from '@/config/runtime/types';

export function AppUpgrade({ configData }: { configData: Partial<AppConfig> }) {
  return (
    <View>
      <Text>{configData.message}</Text>
    </View>
  );
}

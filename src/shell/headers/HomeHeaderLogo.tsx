import { View } from 'react-native';
import type { ScreenNavigation } from '@/services/navigation/routes';
import { createStyles } from '@/ui/theme';
import { HomeLink } from './HomeLink';

/** Left part of the home screen's header, with the shop's logo. */
export const HomeHeaderLogo = ({ navigation }: { navigation: ScreenNavigation }) => (
  <View testID="header_sub_container" style={styles.row}>
    <HomeLink navigation={navigation} isHomeScreen />
  </View>
);

const styles = createStyles(() => ({
  row: { flexDirection: 'row', alignItems: 'center' },
}));

/** Names under which the web shop uses this code. */
export { HomeHeaderLogo as HeaderWithMenu };

import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ScreenNavigation } from '@/services/navigation/routes';
import { createStyles } from '@/ui/theme';
import { inkOn } from './colours';
import { HeaderLeftSection } from './HeaderLeftSection';
import { HeaderRightIcons } from './HeaderRightIcons';

interface Props {
  navigation: ScreenNavigation;
  backgroundColor?: string;
  /** Its arrow goes back in the web view's pages first. */
  fromWebView?: boolean;
  showRight?: boolean;
  showBottomBorder?: boolean;
  bottomBorderColor?: string;
}

export function StackHeader({
  navigation,
  backgroundColor,
  fromWebView = false,
  showRight = true,
  showBottomBorder = false,
  bottomBorderColor = '#ECEDEB',
}: Props) {
  const { top } = useSafeAreaInsets();
  const color = inkOn(backgroundColor);
  return (
    <View testID="stack_header_root" style={{ backgroundColor, paddingTop: top }}>
      <View
        testID="stack_header_row"
        style={[
          styles.row,
          showBottomBorder && { borderBottomWidth: 0.5, borderBottomColor: bottomBorderColor },
        ]}
      >
        <View testID="stack_header_left" style={styles.left}>
          <HeaderLeftSection navigation={navigation} color={color} fromWebView={fromWebView} />
        </View>
        {showRight && (
          <View testID="stack_header_right">
            <HeaderRightIcons navigation={navigation} color={color} />
          </View>
        )}
      </View>
    </View>
  );
}

const styles = createStyles(() => ({
  row: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 8 },
  left: { flex: 1 },
}));

import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ScreenNavigation } from '@/services/navigation/routes';
import { createStyles } from '@/ui/theme';
import { HeaderLeftSection } from './HeaderLeftSection';
import { HeaderRightIcons } from './HeaderRightIcons';
import { getIconColor } from './headerColors';

interface Props {
  navigation: ScreenNavigation;
  backgroundColor?: string;
  /** Whether the Back button first goes back within the web view's pages. */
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
  const color = getIconColor(backgroundColor);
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

/** Headers for the routes. Each header also sets the colour of the phone's status bar, so that it stays readable. */
import type { RouteProp } from '@react-navigation/native';
import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { BUILD_CONCEPT } from '@/config/build';
import { isMembershipPage } from '@/services/encoding';
import type { Routes, ScreenNavigation } from '@/services/navigation/routes';
import { CheckoutStackHeader } from '@/shell/headers/CheckoutStackHeader';
import { HomeHeader } from '@/shell/headers/HomeHeader';
import { brandBarColor } from '@/shell/headers/headerColors';
import { StackHeader } from '@/shell/headers/StackHeader';
import { theme } from '@/ui/theme';

const { background, common } = theme.palette;

interface ScreenProps {
  navigation: ScreenNavigation;
  route: RouteProp<Routes>;
}
export type Header = (screen: ScreenProps) => NativeStackNavigationOptions;

interface StackHeaderOptions {
  backgroundColor?: string;
  fromWebView?: boolean;
  showRight?: boolean;
}

const renderStackHeader =
  (
    navigation: ScreenNavigation,
    { backgroundColor = background.white, fromWebView, showRight }: StackHeaderOptions = {},
  ) =>
  () => (
    <StackHeader
      navigation={navigation}
      backgroundColor={backgroundColor}
      fromWebView={fromWebView}
      showRight={showRight}
      showBottomBorder
      bottomBorderColor={common.borderline ?? '#CCCCCC'}
    />
  );

/** Makes the phone's status bar readable above a header whose background is `brandBarColor`. */
const brandStatusBar = { statusBarStyle: BUILD_CONCEPT === 'torvo' ? 'light' : 'dark' } as const;

export const standard: Header = ({ navigation }) => ({ header: renderStackHeader(navigation) });

export const withoutIcons: Header = ({ navigation }) => ({
  header: renderStackHeader(navigation, { showRight: false }),
});

export const home: Header = ({ navigation }) => ({
  ...brandStatusBar,
  header: () => <HomeHeader navigation={navigation} />,
});

export const notifications: Header = ({ navigation }) => ({
  ...brandStatusBar,
  header: () => <StackHeader navigation={navigation} backgroundColor={brandBarColor} />,
});

export const webView: Header = ({ navigation, route }) =>
  isMembershipPage(route.params?.path)
    ? { header: renderStackHeader(navigation, { fromWebView: true }) }
    : {
        ...brandStatusBar,
        header: renderStackHeader(navigation, { fromWebView: true, backgroundColor: brandBarColor }),
      };

export const checkout: Header = ({ navigation }) => ({
  header: () => <CheckoutStackHeader navigation={navigation} />,
});

export const none: Header = () => ({ headerShown: false });

export const networkLogs: Header = () => ({ title: 'Network Logs' });

import { type RouteProp, useIsFocused, useNavigation, useRoute } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useDispatch } from 'react-redux';
import { basketShowShimmer } from '@/features/basket/state/page';
import { navigate } from '@/services/navigation/navigation';
import type { RouteName, Routes, ScreenNavigation } from '@/services/navigation/routes';
import { reportAnalyticsEvent, reportFooterTap } from '@/services/reports';
import { toggleSignUp } from '@/services/session/signInOverlay';
import { useIsSignedIn } from '@/services/session/useIsSignedIn';
import { createStyles, theme } from '@/ui/theme';
import { CountBadge, formatBasketLabel } from '@/ui/views/CountBadge';
import { Icon, type IconName } from '@/ui/views/Icon';
import { useBasketCount } from '../useBasketCount';

interface Tab {
  label: string;
  id: RouteName;
  icon: IconName;
  /** Name of the tab in analytics. */
  action: string;
}

const TABS: readonly Tab[] = [
  { label: 'Home', id: 'UberHome', icon: 'home', action: 'Homepage' },
  { label: 'Categories', id: 'Category', icon: 'categories', action: 'Categories' },
  { label: 'Basket', id: 'Cart', icon: 'basket', action: 'Cart' },
  { label: 'Favourites', id: 'Favourites', icon: 'heart', action: 'Wishlist' },
  { label: 'Account', id: 'Menu', icon: 'account', action: 'Account' },
];

const { sapphire: selectedColor = '#FAA619', secondary: iconColor = '#929391' } = theme.palette.text;

/** Navigation bar with five tabs, below the home, category and account screens. */
export function Footer() {
  const navigation = useNavigation<ScreenNavigation>();
  const { name } = useRoute<RouteProp<Routes>>();
  const isFocused = useIsFocused();
  const { width } = useWindowDimensions();
  const { bottom } = useSafeAreaInsets();
  const dispatch = useDispatch();
  const signedIn = useIsSignedIn();
  const totalUnitCount = useBasketCount({ reload: 'onEveryVisit' });
  const [selected, setSelected] = useState(name);

  useEffect(() => {
    if (isFocused) setSelected(name);
  }, [isFocused, name]);

  const isTall = name === 'Category';
  // Limits the effect of the phone's font size setting, so that the longest label fits in its tab.
  const maxFontScale = Math.min(Math.max(1, width / 320), 1.3);
  const signinStatus = signedIn ? 'Logged in' : 'Guest';

  const handleFavClick = () => {
    if (signedIn) {
      navigate('/my-account/wishlist');
      setSelected('Favourites');
    } else {
      dispatch(toggleSignUp({ href: '/my-account/wishlist' }));
    }
    void reportAnalyticsEvent(
      { eventAction: 'Favorites', eventCategory: 'Navigation Bar', signinStatus },
      'favIconClicked',
    );
  };

  const openTab = ({ id, action }: Tab) => {
    if (id === 'Favourites') {
      handleFavClick();
    } else {
      setSelected(id);
      if (id === 'Cart') dispatch(basketShowShimmer());
      navigation.navigate(id, undefined, { pop: true });
    }
    void reportFooterTap({ eventAction: action, signinStatus });
  };

  return (
    <View
      testID="footer_bottom_navigation_list"
      accessibilityRole="tablist"
      style={[styles.bar, { paddingBottom: bottom }, isTall && [styles.tallBar, { height: 60 + bottom }]]}
    >
      {TABS.map((tab) => {
        const { id, label, icon } = tab;
        const isSelected = id === selected;
        const count = id === 'Cart' ? totalUnitCount : 0;
        return (
          <Pressable
            key={label}
            testID={`footer_bottom_navigation_${label}_button`}
            accessibilityRole="tab"
            accessibilityLabel={id === 'Cart' ? formatBasketLabel(count) : label}
            aria-selected={isSelected}
            onPress={() => openTab(tab)}
            style={[styles.tab, isSelected && styles.selectedTab]}
          >
            <Icon
              name={icon}
              color={isSelected ? selectedColor : iconColor}
              testID={`footer_bottom_navigation_${label}_icon_image`}
            />
            <Text
              testID={`footer_bottom_navigation_${label}_text`}
              style={[styles.label, isSelected && styles.selectedLabel]}
              numberOfLines={1}
              maxFontSizeMultiplier={maxFontScale}
            >
              {label}
            </Text>
            <CountBadge count={count} />
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  bar: {
    flexDirection: 'row',
    backgroundColor: palette.background.white,
    boxShadow: '0 -1px 4px #0000001a',
  },
  tallBar: {
    // Keeps the tabs at the same height as on the other screens.
    alignItems: 'flex-end',
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: palette.common.borderline ?? '#CCCCCC',
  },
  tab: {
    flex: 1,
    height: 56,
    paddingTop: 4,
    alignItems: 'center',
    justifyContent: 'center',
    borderTopWidth: 3,
    borderTopColor: palette.background.white ?? '#ffffff',
  },
  selectedTab: { borderTopColor: selectedColor },
  label: {
    fontFamily: typography.fontFamily,
    fontSize: 12,
    lineHeight: 18,
    color: palette.common.mediumGrey ?? '#5d5e5c',
  },
  selectedLabel: {
    fontFamily: typography.fontFamilySemibold,
    color: palette.text.primary ?? '#000000',
  },
}));

/** The shopper's account: signing in and out, and the account pages of the web shop. */
import { type RouteProp, useFocusEffect, useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';
import { ActivityIndicator, Pressable, ScrollView, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { AccountDeletionPopup } from '@/features/auth/screens/AccountDeletionPopup';
import { navigate } from '@/services/navigation/navigation';
import type { Routes } from '@/services/navigation/routes';
import { signOut } from '@/services/session/logout';
import { toggleSignUp } from '@/services/session/signInOverlay';
import { getUserDetails, getUserInfo } from '@/services/session/user';
import { useSignedIn } from '@/services/session/useSignedIn';
import { useSend } from '@/services/useRequest';
import { createStyles, theme } from '@/ui/theme';
import { BrandGround } from '@/ui/views/BrandGround';
import { Button } from '@/ui/views/Button';
import { Icon, type IconName } from '@/ui/views/Icon';

const { palette } = theme;

const PROFILE = '/my-account/profile';

const PAGES: readonly (readonly [label: string, icon: IconName, path: string])[] = [
  ['Profile', 'account', PROFILE],
  ['Order History', 'parcel', '/my-account/orders'],
  ['Favourites', 'heart', '/my-account/wishlist'],
  ['Address Book', 'pin', '/my-account/address-book'],
  ['Payment', 'card', '/my-account/payment-details'],
  ['My Credit', 'wallet', '/my-account/my-credit'],
  ['Communications', 'mail', '/my-account/getSubscriptions'],
  ['Reviews', 'star', '/my-account/getReviews'],
  ['Click & Collect', 'store', '/my-account/clickAndCollect'],
  ['Kelvara Rewards', 'gift', '/my-account/loyalty'],
];

interface RowProps {
  icon: IconName;
  label: string;
  busy?: boolean;
  onPress: () => void;
  testID?: string;
}

const Row = ({ icon, label, busy, onPress, testID }: RowProps) => (
  <Pressable
    testID={testID}
    style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    onPress={onPress}
    disabled={busy}
    accessibilityRole="button"
    aria-busy={busy}
  >
    <Icon name={icon} color={palette.text.primary} />
    <Text style={styles.label} numberOfLines={1}>
      {label}
    </Text>
    {busy ? (
      <ActivityIndicator color={palette.primary.main} aria-hidden />
    ) : (
      <Icon name="chevron" size={18} color={palette.text.secondary} />
    )}
  </Pressable>
);

export default function Menu() {
  const { params } = useRoute<RouteProp<Routes>>();
  const dispatch = useDispatch();
  const signedIn = useSignedIn();
  const { fetching: isSigningOut, send } = useSend(signOut);
  const { firstName = '', lastName = '', signInMobile } = useSelector(getUserInfo);
  const column = useRef<ScrollView>(null);
  const profileSeen = useRef(false);

  const signIn = () => dispatch(toggleSignUp());
  const leave = () => {
    send({});
    column.current?.scrollTo({ y: 0 });
  };
  const open = (path: string) => {
    // A guest has no pages yet, and a login at the web shop would not be one here.
    if (!signedIn) return signIn();
    profileSeen.current = path === PROFILE;
    navigate(path);
  };

  // Opened after the shopper has had their account deleted on the web shop's profile page.
  const isShouldShowPopUp = params?.isShouldShowPopUp ?? false;
  const onDeleted = useEffectEvent(leave);
  useEffect(() => {
    if (isShouldShowPopUp) onDeleted();
  }, [isShouldShowPopUp]);

  // The shopper may have changed their name there.
  useFocusEffect(() => {
    if (profileSeen.current && !isShouldShowPopUp) dispatch(getUserDetails({}));
    profileSeen.current = false;
  });

  return (
    <View style={styles.screen}>
      <ScrollView ref={column} showsVerticalScrollIndicator={false} contentContainerStyle={styles.column}>
        <BrandGround style={styles.head}>
          <Text style={styles.heading} accessibilityRole="header" numberOfLines={2}>
            {`${firstName} ${lastName}`.trim() || 'My Account'}
          </Text>
          {signInMobile && <Text style={styles.text}>{signInMobile}</Text>}
          {signedIn === false && (
            <>
              <Text style={styles.text}>
                Enjoy the convenience of a single account across all participating brands.
              </Text>
              <Button label="SIGN IN OR SIGN UP" onPress={signIn} testID="menu_myaccount_signup_cta" />
            </>
          )}
        </BrandGround>
        {PAGES.map(([label, icon, path]) => (
          <Row key={path} icon={icon} label={label} onPress={() => open(path)} />
        ))}
        {signedIn && (
          <Row
            icon="sign-out"
            label="Sign Out"
            busy={isSigningOut}
            onPress={leave}
            testID="menu_myaccount_signout_cta"
          />
        )}
      </ScrollView>
      <AccountDeletionPopup isVisible={isShouldShowPopUp} />
    </View>
  );
}

const styles = createStyles(({ typography }) => ({
  screen: { flex: 1, backgroundColor: palette.background.white },
  column: { paddingBottom: 24 },
  head: { padding: 24, gap: 12, marginBottom: 8 },
  heading: { ...typography.h4, color: palette.text.primary },
  text: {
    fontFamily: typography.fontFamily,
    fontSize: 15,
    lineHeight: 22,
    color: palette.common.greyShade5 ?? '#242424',
  },
  row: {
    minHeight: 56,
    marginHorizontal: 24,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    borderBottomWidth: 1,
    borderBottomColor: palette.divider,
  },
  pressed: { opacity: 0.6 },
  label: { flex: 1, fontFamily: typography.fontFamilyMedium, fontSize: 16, color: palette.text.primary },
}));

/** The shopper's account: signing in and out, and the account pages of the web shop. */
import { type RouteProp, useRoute } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { ActivityIndicator, Pressable, ScrollView, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { getReactConfigStateSelector } from '@/app/configuration/configSelectors';
import { navigate } from '@/app/navigation/navigation';
import { HOME_PATH, type Routes } from '@/app/navigation/routes';
import { AccountDeletionPopup } from '@/features/auth/screens/AccountDeletionPopup';
import { getLogoutInProgress, logout, logoutInit } from '@/features/auth/state/logout';
import { toggleSignUp } from '@/features/auth/state/signInOverlay';
import { getUserInfo } from '@/features/auth/state/user';
import { Footer } from '@/ui/footer/Footer';
import { createStyles, theme } from '@/ui/theme';
import { useSignedIn } from '@/ui/useSignedIn';
import { BrandGround } from '@/ui/views/BrandGround';
import { Button } from '@/ui/views/Button';
import { Icon, type IconName } from '@/ui/views/Icon';

const { palette } = theme;

const SIGN_OUT = [logoutInit(), logout({})];

/** By the title that the configuration gives a link. */
const ICONS: Readonly<Record<string, IconName>> = {
  favourites: 'heart',
  history: 'parcel',
  addBook: 'pin',
  payment: 'card',
  credit: 'wallet',
  communication: 'mail',
  review: 'star',
  clickAndCollect: 'store',
  loyalty: 'gift',
};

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
    accessibilityState={{ busy }}
  >
    <Icon name={icon} color={palette.text.primary} />
    <Text style={styles.label} numberOfLines={1}>
      {label}
    </Text>
    {busy ? (
      <ActivityIndicator color={palette.primary.main} />
    ) : (
      <Icon name="chevron" size={18} color={palette.text.secondary} />
    )}
  </Pressable>
);

export default function Menu() {
  const { params } = useRoute<RouteProp<Routes>>();
  const dispatch = useDispatch();
  const signedIn = useSignedIn();
  const isSigningOut = useSelector(getLogoutInProgress);
  const { firstName = '', lastName = '', signInMobile } = useSelector(getUserInfo);
  const { myaccount } = useSelector(getReactConfigStateSelector);
  const column = useRef<ScrollView>(null);

  // Opened after the shopper has had their account deleted on the web shop's profile page.
  const isShouldShowPopUp = params?.isShouldShowPopUp ?? false;
  useEffect(() => {
    if (!isShouldShowPopUp) return;
    SIGN_OUT.forEach(dispatch);
    column.current?.scrollTo({ y: 0 });
  }, [isShouldShowPopUp, dispatch]);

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
              <Button
                label="SIGN IN OR SIGN UP"
                onPress={() => dispatch(toggleSignUp())}
                testID="menu_myaccount_signup_cta"
              />
            </>
          )}
        </BrandGround>
        {myaccount?.links?.map(({ title, href, text }) => (
          <Row
            key={title}
            icon={ICONS[title] ?? 'account'}
            label={text}
            onPress={() => navigate(HOME_PATH + href)}
          />
        ))}
        {signedIn && (
          <Row
            icon="sign-out"
            label="Sign Out"
            busy={isSigningOut}
            onPress={() => SIGN_OUT.forEach(dispatch)}
            testID="menu_myaccount_signout_cta"
          />
        )}
      </ScrollView>
      <Footer />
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

/** What members have of their membership. */
import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { Pressable, ScrollView, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { profile } from '@/features/account/state/profile';
import { hideLoginPrompt } from '@/features/auth/state/loginPrompt';
import { textTransformCapitalize } from '@/services/encoding';
import { navigate } from '@/services/navigation/navigation';
import type { ScreenNavigation } from '@/services/navigation/routes';
import { logMoengageEvent } from '@/services/reports/marketing';
import { getLoyaltyMemberId } from '@/services/session/loyaltyMember';
import { getUserInfo } from '@/services/session/user';
import { useRequest } from '@/services/useRequest';
import { AutoSizeImage } from '@/ui/pictures/AutoSizeImage';
import { createStyles, theme } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { Icon } from '@/ui/views/Icon';
import { Skeleton } from '@/ui/views/Skeleton';
import { type MembershipProfileRecord, membershipProfile } from '../../state/membership';
import { AboutProgramAccordion } from '../AboutProgramAccordion';
import { CustomDrawer } from './CustomDrawer';
import { formatDate } from './formatDate';
import { MembershipCard } from './MembershipCard';

const COUPONS = 'My coupons';

const renew = () => navigate('/enroll/membership', { isRenew: true });
const openProfile = () => navigate('/my-account/profile');

const MembershipProfileLoader = () => (
  <View style={styles.column} role="progressbar" aria-label="Loading">
    {[250, 100, 100, 40, 40, 40].map((height, place) => (
      <Skeleton key={place} width="100%" height={height} style={styles.block} />
    ))}
  </View>
);

function RenewalSection({ subscriptionName = '', endDate }: MembershipProfileRecord) {
  const programme = textTransformCapitalize(`${BUILD_CONCEPT} ${subscriptionName}`.toLowerCase());
  return (
    <View style={styles.notice} testID="renewal_section_container">
      <Text style={styles.text} testID="renewal_membership_info">
        {`Your ${programme} membership expired on ${formatDate(endDate)}. Renew to enjoy all ${subscriptionName} benefits`}
      </Text>
      <View style={styles.buttons}>
        <View style={styles.button}>
          <Button
            outlined
            label="VIEW DETAILS"
            onPress={renew}
            testID="renewal_membership_view_details_button"
            labelTestID="renewal_membership_view_details_button_text"
          />
        </View>
        <View style={styles.button}>
          <Button
            label={`RENEW ${subscriptionName}`}
            onPress={renew}
            testID="renewal_membership_renew_button"
            labelTestID="renewal_membership_renew_button_text"
          />
        </View>
      </View>
    </View>
  );
}

interface BannerProps {
  membership: MembershipProfileRecord;
  openCoupons: () => void;
}

function BannerComponent({ membership, openCoupons }: BannerProps) {
  const navigation = useNavigation<ScreenNavigation>();
  const banners = [membership.birthdayBanner, membership.personalisedBanner].flatMap((banner) => {
    const [first] = banner?.medias ?? [];
    return first?.url ? [first] : [];
  });
  const open = (path = '') => {
    if (/voucher/i.test(path)) openCoupons();
    else if (path) navigation.push('WebView', { path });
  };
  if (!banners.length) return null;
  return (
    <View style={styles.banners} testID="banner_container">
      {banners.map(({ url, urlLink }, place) => (
        <Pressable
          key={place}
          style={({ pressed }) => [styles.banner, pressed && styles.pressed]}
          onPress={() => open(urlLink)}
          accessibilityRole="button"
          accessibilityLabel={`Offer for you ${place + 1}`}
          testID={`banner_button_${place}`}
        >
          <AutoSizeImage uri={url} testID={`banner_image_${place}`} />
        </Pressable>
      ))}
    </View>
  );
}

const CompleteProfile = ({ membershipName }: { membershipName: string }) => (
  <View style={styles.notice} testID="complete_profile_container">
    <Text style={styles.text} testID="complete_profile_info">
      {`Complete your profile to seamlessly enjoy all the ${membershipName} benefits`}
    </Text>
    <Button
      outlined
      label="COMPLETE PROFILE"
      onPress={openProfile}
      testID="complete_profile_button"
      labelTestID="complete_profile_button_text"
    />
  </View>
);

/** How long the membership still lasts, where the services say so. */
function Days({ left }: { left?: number }) {
  if (typeof left !== 'number') return null;
  return left > 0 ? (
    <Text style={styles.days} testID="accordion_label_days_to_expire_text">
      {` (${left} Days to expire)`}
    </Text>
  ) : (
    <Text style={styles.days} testID="accordion_label_expired_text">
      {' (Expired)'}
    </Text>
  );
}

function UserAccordion({ membership, openCoupons }: BannerProps) {
  const { subscriptionName = '', renewAllow, daysToExpire } = membership;
  const rows = [
    { id: 'panel1', label: COUPONS, open: openCoupons },
    ...(renewAllow ? [{ id: 'panel2', label: `Renew ${subscriptionName}`, open: renew }] : []),
    { id: 'panel3', label: 'Update profile', open: openProfile },
  ];
  return (
    <View style={styles.rows} testID="user_accordion_container">
      {rows.map(({ id, label, open }) => (
        <Pressable
          key={id}
          style={({ pressed }) => [styles.row, pressed && styles.pressed]}
          onPress={open}
          accessibilityRole="button"
          testID={`accordion_header_${id}`}
        >
          <Text style={styles.label}>
            <Text testID="accordion_label">{label}</Text>
            {id === 'panel2' && <Days left={daysToExpire} />}
          </Text>
          <Icon name="chevron" size={20} color={theme.palette.text.primary} testID="accordion_right_arrow" />
        </Pressable>
      ))}
    </View>
  );
}

function useVisitReport() {
  const { signInMobile = '', email = '' } = useSelector(getUserInfo);
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) return;
    void getLoyaltyMemberId().then((id) =>
      logMoengageEvent('EVENT_MEMBERSHIP_PROFILE_VISIT', {
        mo_user_mobile_number: signInMobile,
        mo_date_of_event: new Date().toISOString().slice(0, 10),
        KVZ_ID: id,
        mo_user_email: email,
      }),
    );
  }, [isFocused, signInMobile, email]);
}

export function MembershipProfile() {
  const dispatch = useDispatch();
  const { uid: userId } = useSelector(getUserInfo);
  const { data: membership, fetching, error } = useRequest(membershipProfile, { userId }, 'visit');
  const customer = useRequest(profile, { userId }, 'visit');
  const [isCouponsOpen, setCouponsOpen] = useState(false);
  useVisitReport();
  useEffect(() => {
    dispatch(hideLoginPrompt({ showLoginPrompt: false }));
  }, [dispatch]);

  // Either answer decides how long the page is. At later visits it stands until there are newer ones.
  const [isReady, setReady] = useState(false);
  if (!isReady && !fetching && !customer.fetching) setReady(true);
  if (!isReady) return <MembershipProfileLoader />;

  const { subscriptionName = '', renewAllow, daysToExpire, endDate, totalSaving } = membership;
  const openCoupons = () => setCouponsOpen(true);
  return (
    <ScrollView showsVerticalScrollIndicator={false} testID="membership_profile_container_view">
      <MembershipCard endDate={endDate} saved={totalSaving ?? (error ? undefined : 0)} />
      <View style={styles.column}>
        {renewAllow && Number(daysToExpire ?? 0) <= 0 && <RenewalSection {...membership} />}
        <BannerComponent membership={membership} openCoupons={openCoupons} />
        {customer.data.isProfileUpdateRequired && <CompleteProfile membershipName={subscriptionName} />}
        <UserAccordion membership={membership} openCoupons={openCoupons} />
        <AboutProgramAccordion />
      </View>
      {isCouponsOpen && <CustomDrawer title={COUPONS} onClose={() => setCouponsOpen(false)} />}
    </ScrollView>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  column: { padding: 16, gap: 16 },
  block: { borderRadius: 12 },
  notice: { padding: 16, gap: 16, borderRadius: 12, backgroundColor: palette.background.grey1 },
  text: texts.body,
  // One below the other on narrow phones.
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  button: { flexGrow: 1 },
  banners: { gap: 16 },
  banner: { borderRadius: 12, overflow: 'hidden' },
  pressed: { opacity: 0.6 },
  rows: { borderWidth: 1, borderColor: palette.divider, borderRadius: 12 },
  row: { minHeight: 52, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 8 },
  label: { ...texts.title, flex: 1 },
  days: { ...texts.strong, color: palette.common.errorIcon },
}));

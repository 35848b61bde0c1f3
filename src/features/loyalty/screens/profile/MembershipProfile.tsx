import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { profile } from '@/features/account/state/profile';
import { hideLoginPrompt } from '@/features/auth/state/loginPrompt';
import { logMoengageEvent } from '@/services/reports/marketing';
import { getLoyaltyMemberId } from '@/services/session/loyaltyMember';
import { getUserInfo } from '@/services/session/user';
import { useRequest } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { Skeleton } from '@/ui/views/Skeleton';
import { membershipProfile } from '../../state/membership';
import { AboutProgramAccordion } from '../AboutProgramAccordion';
import { CouponsDialog } from './CouponsDialog';
import { COUPONS_TITLE } from './links';
import { MemberBanners } from './MemberBanners';
import { MemberMenu } from './MemberMenu';
import { MembershipCard } from './MembershipCard';
import { CompleteProfileSection, RenewalSection } from './notices';

const MembershipProfileLoader = () => (
  <View style={styles.column} role="progressbar" aria-label="Loading">
    {[250, 100, 100, 40, 40, 40].map((height, index) => (
      <Skeleton key={index} width="100%" height={height} style={styles.block} />
    ))}
  </View>
);

function useReportProfileVisit() {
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

/** Content of the membership screen for members: their savings, offers, coupons and settings. */
export function MembershipProfile() {
  const dispatch = useDispatch();
  const { uid: userId } = useSelector(getUserInfo);
  const {
    data: membership,
    fetching,
    error,
  } = useRequest(membershipProfile, { userId }, { reload: 'onEveryVisit' });
  const profileRequest = useRequest(profile, { userId }, { reload: 'onEveryVisit' });
  const [isCouponsOpen, setCouponsOpen] = useState(false);
  useReportProfileVisit();
  // Hide the welcome that the home page shows after a sign-in.
  useEffect(() => {
    dispatch(hideLoginPrompt({ showLoginPrompt: false }));
  }, [dispatch]);

  // On the first visit, show the skeleton until both requests have ended, so that the page doesn't jump. On later
  // visits, the old content stays visible while it is loaded again.
  const [isReady, setReady] = useState(false);
  if (!isReady && !fetching && !profileRequest.fetching) setReady(true);
  if (!isReady) return <MembershipProfileLoader />;

  const { subscriptionName = '', renewAllow, daysToExpire, endDate, totalSaving } = membership;
  const hasExpired = Number(daysToExpire ?? 0) <= 0;
  // If the response contains no savings, the member hasn't saved anything yet. After an error, the savings are unknown.
  const savings = totalSaving ?? (error ? undefined : 0);
  const openCoupons = () => setCouponsOpen(true);
  return (
    <ScrollView showsVerticalScrollIndicator={false} testID="membership_profile_container_view">
      <MembershipCard endDate={endDate} savings={savings} />
      <View style={styles.column}>
        {renewAllow && hasExpired && <RenewalSection {...membership} />}
        <MemberBanners membership={membership} openCoupons={openCoupons} />
        {profileRequest.data.isProfileUpdateRequired && (
          <CompleteProfileSection membershipName={subscriptionName} />
        )}
        <MemberMenu membership={membership} openCoupons={openCoupons} />
        <AboutProgramAccordion />
      </View>
      {isCouponsOpen && <CouponsDialog title={COUPONS_TITLE} onClose={() => setCouponsOpen(false)} />}
    </ScrollView>
  );
}

const styles = createStyles(() => ({
  column: { padding: 16, gap: 16 },
  block: { borderRadius: 12 },
}));

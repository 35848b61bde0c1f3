import { type RouteProp, useNavigation, useRoute } from '@react-navigation/native';
import { ScrollView, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { leaveScreen } from '@/services/navigation/leaveScreen';
import type { Routes, ScreenNavigation } from '@/services/navigation/routes';
import { getUserInfo } from '@/services/session/user';
import { useRequest } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { NoticeCard } from '@/ui/views/NoticeCard';
import { Spinner } from '@/ui/views/Spinner';
import { membershipCheck } from '../state/membership';
import { MembershipInfo } from './MembershipInfo';
import { MembershipProfile } from './profile/MembershipProfile';

/** Shown if the membership check fails. The button only leaves the screen, because each visit starts a new check. */
function MembershipError() {
  const navigation = useNavigation<ScreenNavigation>();
  return (
    <View style={styles.error} testID="membership_error_container">
      <NoticeCard icon="replay">
        <Text style={styles.heading} accessibilityRole="header" testID="membership_error_message_header">
          Something went wrong
        </Text>
        <Text style={styles.text} testID="membership_error_message_desc">
          {"Oops!\nWe couldn't load this page.\nPlease try again or come back later."}
        </Text>
      </NoticeCard>
      <Button
        label="TRY AGAIN"
        onPress={() => leaveScreen(navigation)}
        testID="membership_error_try_gain_button"
        labelTestID="membership_error_try_gain_text"
      />
    </View>
  );
}

/** Screen of the paid membership. Members see their benefits, and other shoppers see the offer and its price. */
export default function Membership() {
  const { params } = useRoute<RouteProp<Routes>>();
  const { customerPK } = useSelector(getUserInfo);
  const { data, fetching, error } = useRequest(membershipCheck, customerPK ? { customerPK } : undefined, {
    reload: 'onEveryVisit',
  });
  // Members who want to renew their membership see the offer instead of their profile.
  const canShowProfile = customerPK && !params?.isRenew;
  if (canShowProfile) {
    if (data.isSubscribedUser) return <MembershipProfile />;
    if (fetching && data.isSubscribedUser === undefined) return <Spinner style={styles.loading} />;
    if (error) return <MembershipError />;
  }
  return (
    <ScrollView showsVerticalScrollIndicator={false}>
      <MembershipInfo buttonLocation="screen" />
    </ScrollView>
  );
}

const styles = createStyles(({ texts }) => ({
  loading: { flex: 1 },
  error: { flex: 1, justifyContent: 'center', gap: 16, padding: 16 },
  heading: texts.heading,
  text: { ...texts.body, textAlign: 'center' },
}));

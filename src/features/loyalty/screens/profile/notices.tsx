/** Notices that ask the member to renew the membership or to complete their profile. */
import { Text, View } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { capitalizeFirstLetters } from '@/services/encoding';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import type { MembershipProfileRecord } from '../../state/membership';
import { formatShortDate } from './formatShortDate';
import { openProfilePage, openRenewalPage } from './links';

export function RenewalSection({ subscriptionName = '', endDate }: MembershipProfileRecord) {
  const programme = capitalizeFirstLetters(`${BUILD_CONCEPT} ${subscriptionName}`.toLowerCase());
  return (
    <View style={styles.notice} testID="renewal_section_container">
      <Text style={styles.text} testID="renewal_membership_info">
        {`Your ${programme} membership expired on ${formatShortDate(endDate)}. Renew to enjoy all ${subscriptionName} benefits`}
      </Text>
      <View style={styles.buttons}>
        <View style={styles.button}>
          <Button
            outlined
            label="VIEW DETAILS"
            onPress={openRenewalPage}
            testID="renewal_membership_view_details_button"
            labelTestID="renewal_membership_view_details_button_text"
          />
        </View>
        <View style={styles.button}>
          <Button
            label={`RENEW ${subscriptionName}`}
            onPress={openRenewalPage}
            testID="renewal_membership_renew_button"
            labelTestID="renewal_membership_renew_button_text"
          />
        </View>
      </View>
    </View>
  );
}

export const CompleteProfileSection = ({ membershipName }: { membershipName: string }) => (
  <View style={styles.notice} testID="complete_profile_container">
    <Text style={styles.text} testID="complete_profile_info">
      {`Complete your profile to seamlessly enjoy all the ${membershipName} benefits`}
    </Text>
    <Button
      outlined
      label="COMPLETE PROFILE"
      onPress={openProfilePage}
      testID="complete_profile_button"
      labelTestID="complete_profile_button_text"
    />
  </View>
);

const styles = createStyles(({ palette, texts }) => ({
  notice: { padding: 16, gap: 16, borderRadius: 12, backgroundColor: palette.background.grey1 },
  text: texts.body,
  // On narrow phones, the second button moves below the first.
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  button: { flexGrow: 1 },
}));

/** Names under which the web shop uses this code. */
export { CompleteProfileSection as CompleteProfile };

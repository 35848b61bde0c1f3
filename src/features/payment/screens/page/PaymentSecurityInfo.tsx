/** Section at the end of the payment page: how the payment is secured, and links to the shop's policies. */
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { PRIVACY_POLICY_URL, TERMS_AND_CONDITIONS_URL } from '@/config/appConstants';
import { navigate } from '@/services/navigation/navigation';
import { createStyles, theme } from '@/ui/theme';
import { Icon } from '@/ui/views/Icon';
import { TextButton } from '@/ui/views/TextButton';
import { getCopyRight } from '../../state/configuration';

const ID = 'PAYMENT_PAGE_WEBSITEINFO_SECTION';
const SECURED_PAYMENT_MESSAGE =
  "Your credit card details are securely encrypted and passed directly to our PCI DSS compliant Payment Gateway for processing. We only store your credit card's last 4 digits and the expiration date. Your traffic to this page is secured using either a 256-bit or 128-bit SSL certificate depending on your browser version.";

export const PaymentSecurityInfo = () => (
  <View testID={`${ID}_CONTAINER`} style={styles.info}>
    <View style={styles.secured}>
      <Icon name="lock" testID={`${ID}_COMODO_SECURE_LOGO`} color={theme.palette.text.link} />
      <Text testID={`${ID}_SECURED_PAYMENT_MESSAGE`} style={styles.text}>
        {SECURED_PAYMENT_MESSAGE}
      </Text>
    </View>
    <Text testID={`${ID}_COPY_RIGHTS_MESSAGE`} style={styles.small}>
      {useSelector(getCopyRight)}
    </Text>
    <View style={styles.links}>
      <TextButton
        label="Privacy Policy"
        onPress={() => navigate(PRIVACY_POLICY_URL)}
        testID={`${ID}_PRIVACY_POLICY`}
      />
      <Text style={styles.small}> - </Text>
      <TextButton
        label="Terms & Conditions"
        onPress={() => navigate(TERMS_AND_CONDITIONS_URL)}
        testID={`${ID}_TERMS_AND_CONDITIONS`}
      />
    </View>
  </View>
);

const styles = createStyles(({ texts }) => ({
  info: { padding: 16, gap: 16 },
  secured: { flexDirection: 'row', gap: 12 },
  text: { ...texts.small, flex: 1 },
  small: texts.small,
  links: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
}));

/** Names under which the web shop uses this code. */
export { PaymentSecurityInfo as CommonWebsiteInfo };

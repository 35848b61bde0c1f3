import { Text } from 'react-native';
import { TERMS_AND_CONDITIONS_URL } from '@/config/appConstants';
import { navigate } from '@/services/navigation/navigation';
import { createStyles } from '@/ui/theme';

const ID = 'PAYMENT_PAGE_TERMS_AND_CONDITIONS';

export const TermsAndConditions = () => (
  <Text testID={`${ID}_CONTAINER`} style={styles.text}>
    By clicking this button, you agree to our{' '}
    <Text
      testID={`${ID}_TEXT`}
      style={styles.link}
      onPress={() => navigate(TERMS_AND_CONDITIONS_URL)}
      accessibilityRole="link"
    >
      Terms and Conditions
    </Text>
  </Text>
);

const styles = createStyles(({ typography, texts }) => ({
  text: texts.small,
  link: { fontFamily: typography.fontFamilySemibold, textDecorationLine: 'underline' },
}));

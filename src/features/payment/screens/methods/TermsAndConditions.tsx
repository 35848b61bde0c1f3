import { Text, View } from 'react-native';
import { TERMS_AND_CONDITIONS_URL } from '@/config/appConstants';
import { navigate } from '@/services/navigation/navigation';
import { createStyles } from '@/ui/theme';
import { TextButton } from '@/ui/views/TextButton';

const ID = 'PAYMENT_PAGE_TERMS_AND_CONDITIONS';

export const TermsAndConditions = () => (
  <View testID={`${ID}_CONTAINER`} style={styles.line}>
    <Text style={styles.text}>By clicking this button, you agree to our</Text>
    <TextButton
      label="Terms and Conditions"
      onPress={() => navigate(TERMS_AND_CONDITIONS_URL)}
      labelTestID={`${ID}_TEXT`}
    />
  </View>
);

const styles = createStyles(({ texts }) => ({
  line: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 4 },
  text: texts.secondary,
}));

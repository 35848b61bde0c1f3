import { Text, View } from 'react-native';
import { useDispatch } from 'react-redux';
import type { UnknownAction } from 'redux';
import { navigate } from '@/services/navigation/navigation';
import { HOME_PATH } from '@/services/navigation/routes';
import { createStyles } from '@/ui/theme';
import { TextButton } from '@/ui/views/TextButton';
import { authTexts } from '../state/texts';

interface Props {
  /** Actions that close the sign-in before the terms open, because the sign-in would cover them. */
  closeActions: readonly UnknownAction[];
}

export function TermsNotice({ closeActions }: Props) {
  const dispatch = useDispatch();
  const openTerms = () => {
    closeActions.forEach(dispatch);
    navigate(`${HOME_PATH}/termsandconditions`);
  };
  return (
    <View testID="terms_text" style={styles.line}>
      <Text testID="terms_text1" style={styles.text}>
        {authTexts.agreementMobileLogin}
      </Text>
      <TextButton label={authTexts.terms} onPress={openTerms} testID="terms_text2" />
    </View>
  );
}

const styles = createStyles(({ texts }) => ({
  line: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 4 },
  text: texts.secondary,
}));

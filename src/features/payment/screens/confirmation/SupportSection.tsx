import { Linking, Pressable, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { logFailure } from '@/platform/log';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { navigate } from '@/services/navigation/navigation';
import { createStyles, theme } from '@/ui/theme';
import { Icon, type IconName } from '@/ui/views/Icon';

interface HelpLinkProps {
  icon: IconName;
  label: string;
  onPress: () => void;
  testID: string;
  labelTestID: string;
  opensPage?: boolean;
}

const HelpLink = ({ icon, label, onPress, testID, labelTestID, opensPage }: HelpLinkProps) => (
  <Pressable
    testID={testID}
    style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    onPress={onPress}
    accessibilityRole="link"
  >
    <Icon name={icon} color={theme.palette.text.primary} />
    <Text testID={labelTestID} style={styles.label}>
      {label}
    </Text>
    {opensPage && <Icon name="chevron" size={16} color={theme.palette.text.link} />}
  </Pressable>
);

export function SupportSection() {
  const { support } = useSelector(getConfiguration);
  const number = support?.call?.text ?? '';
  const handleCallPress = () =>
    Linking.openURL(`tel:${number}`).catch((error) => logFailure("Couldn't open the dialler", error));
  return (
    <View testID="THANKYOU_PAGE_HAVEQUESTIONS_SECTION_CONTAINER" style={styles.section}>
      <Text style={styles.title} accessibilityRole="header">
        {"Have questions? We'd love to help"}
      </Text>
      <HelpLink
        icon="phone"
        label={`Call Customer Support at ${number}`}
        onPress={handleCallPress}
        testID="THANKYOU_PAGE_HAVEQUESTIONS_SECTION_BUTTON_HANDLECALL"
        labelTestID="THANKYOU_PAGE_HAVEQUESTIONS_SECTION_TEXT_CALL"
      />
      <HelpLink
        opensPage
        icon="mail"
        label="Write to us"
        onPress={() => navigate('/write-to-us')}
        testID="THANKYOU_PAGE_HAVEQUESTIONS_SECTION_BUTTON_WRITETOUS"
        labelTestID="THANKYOU_PAGE_HAVEQUESTIONS_SECTION_TEXT_WRITETOUS"
      />
      <HelpLink
        opensPage
        icon="parcel"
        label="Return Policy"
        onPress={() => navigate(support?.returnPolicy?.link ?? '')}
        testID="THANKYOU_PAGE_HAVEQUESTIONS_SECTION_BUTTON_RETURNPOLICY"
        labelTestID="THANKYOU_PAGE_HAVEQUESTIONS_SECTION_TEXT_RETURNPOLICY"
      />
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  section: { paddingTop: 16, borderTopWidth: 1, borderTopColor: palette.divider },
  title: { ...texts.title, paddingHorizontal: 16, paddingBottom: 8 },
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16 },
  pressed: { backgroundColor: palette.background.grey1 },
  label: { ...texts.body, flex: 1 },
}));

/** Names under which the web shop uses this code. */
export { SupportSection as HaveQuestions };

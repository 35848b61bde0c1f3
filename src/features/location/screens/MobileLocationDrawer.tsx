import { useState } from 'react';
import { Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { brandTint } from '@/ui/theme/brand';
import { BottomSheet } from '@/ui/views/BottomSheet';
import { IconButton } from '@/ui/views/IconButton';
import { getUserStepData } from '../state/drawer';
import { locationTexts } from '../state/texts';
import type { HostPage } from './DeliveryLocation';
import { closeDrawer, showWays } from './drawerSteps';
import { LocationTypeSelector } from './LocationTypeSelector';
import { PincodeForm } from './PincodeForm';

export function MobileLocationDrawer(host: HostPage) {
  const dispatch = useDispatch();
  const isForm = useSelector(getUserStepData).userActiveStepForUi === 2;
  /** Stays while the other ways are on show. */
  const [pincode, setPincode] = useState('');
  const close = () => closeDrawer.forEach(dispatch);
  return (
    <BottomSheet
      label={locationTexts.CHOOSE_LOCATIOM_TITLE}
      onClose={close}
      testID="personalization_location_drawer_container"
    >
      <View style={styles.titleRow}>
        {isForm && (
          <IconButton
            icon="back"
            label="Back"
            onPress={() => showWays.forEach(dispatch)}
            testID="personalization_back_button"
          />
        )}
        <Text style={[styles.title, isForm && styles.formTitle]} accessibilityRole="header">
          {isForm ? locationTexts.ENTER_PINCODE : locationTexts.CHOOSE_LOCATIOM_TITLE}
        </Text>
        <IconButton icon="close" label="Close" onPress={close} testID="personalization_close_button" />
      </View>
      {isForm ? (
        <PincodeForm host={host} pincode={pincode} onChange={setPincode} />
      ) : (
        <>
          <Text style={styles.help}>{locationTexts.LOCATION_HELP_TEXT}</Text>
          <LocationTypeSelector {...host} />
        </>
      )}
    </BottomSheet>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  titleRow: { minHeight: 52, paddingHorizontal: 12, flexDirection: 'row', alignItems: 'center', gap: 4 },
  title: {
    flex: 1,
    paddingLeft: 4,
    fontFamily: typography.fontFamilySemibold,
    fontSize: 18,
    color: palette.text.primary,
  },
  formTitle: { fontSize: 16 },
  help: {
    paddingHorizontal: 16,
    paddingVertical: 12,
    fontFamily: typography.fontFamily,
    fontSize: 13,
    lineHeight: 18,
    color: palette.text.primary,
    backgroundColor: brandTint,
  },
}));

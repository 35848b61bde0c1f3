import { useState } from 'react';
import { Text } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { brandTint } from '@/ui/theme/brand';
import { BottomSheet } from '@/ui/views/BottomSheet';
import { IconButton } from '@/ui/views/IconButton';
import { getLocationDrawerData } from '../state/drawer';
import { locationTexts } from '../state/texts';
import type { PageProps } from './DeliveryLocation';
import { closeDrawerActions, showLocationTypesActions } from './drawerActions';
import { LocationTypeSelector } from './LocationTypeSelector';
import { PincodeForm } from './PincodeForm';

export function LocationDrawer(pageProps: PageProps) {
  const dispatch = useDispatch();
  const showsPincodeForm = useSelector(getLocationDrawerData).userActiveStepForUi === 2;
  /** The typed pincode. It is kept here, because `PincodeForm` loses its state when the shopper goes back a step. */
  const [pincode, setPincode] = useState('');
  const close = () => closeDrawerActions.forEach(dispatch);
  return (
    <BottomSheet
      title={locationTexts.CHOOSE_LOCATION_TITLE}
      header={{
        heading: showsPincodeForm ? locationTexts.ENTER_PINCODE : locationTexts.CHOOSE_LOCATION_TITLE,
        headingStyle: [styles.title, showsPincodeForm && styles.formTitle],
        backButton: showsPincodeForm && (
          <IconButton
            icon="back"
            label="Back"
            onPress={() => showLocationTypesActions.forEach(dispatch)}
            testID="personalization_back_button"
          />
        ),
        closeButton: (
          <IconButton icon="close" label="Close" onPress={close} testID="personalization_close_button" />
        ),
      }}
      onClose={close}
      testID="personalization_location_drawer_container"
    >
      {showsPincodeForm ? (
        <PincodeForm pageProps={pageProps} pincode={pincode} onChange={setPincode} />
      ) : (
        <>
          <Text style={styles.help}>{locationTexts.LOCATION_HELP_TEXT}</Text>
          <LocationTypeSelector {...pageProps} />
        </>
      )}
    </BottomSheet>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  title: { fontFamily: typography.fontFamilySemibold },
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

/** Names under which the web shop uses this code. */
export { LocationDrawer as MobileLocationDrawer };

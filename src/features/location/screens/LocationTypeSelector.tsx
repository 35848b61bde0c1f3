/** Lists the ways to choose a delivery location: a saved address, a pincode or the position of the device. */
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { useAutoDismiss } from '@/ui/useAutoDismiss';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { getChosenLocation } from '../state/chosenLocation';
import { clearLocationError, getLocationError, isLocationLoading } from '../state/deliveryLocation';
import { locationTexts } from '../state/texts';
import { AddressSection } from './AddressSection';
import type { PageProps } from './DeliveryLocation';
import { createChooseLocationActions, showPincodeFormActions } from './drawerActions';
import { OptionRow } from './OptionRow';

const ERROR_DURATION_MS = 5000;

export function LocationTypeSelector(pageProps: PageProps) {
  const dispatch = useDispatch();
  const error = useSelector(getLocationError);
  const shownError = error.errorMessage ? error : null;
  const { userSelectedLocationType } = useSelector(getChosenLocation);
  const isLoading = useSelector(isLocationLoading);
  const isLocatingDevice = isLoading && userSelectedLocationType === 'latlong';
  useAutoDismiss(shownError, ERROR_DURATION_MS, () => dispatch(clearLocationError()));
  return (
    <View style={styles.options}>
      <AddressSection {...pageProps} />
      <OptionRow
        icon="parcel"
        label={locationTexts.ENTER_PINCODE}
        onPress={() => showPincodeFormActions.forEach(dispatch)}
        testID="personalization_pincode_option"
      />
      <OptionRow
        icon="pin"
        label={locationTexts.LATLONG_TITLE}
        busy={isLocatingDevice}
        onPress={() =>
          createChooseLocationActions('latlong', { ...pageProps, usesDevicePosition: true }).forEach(dispatch)
        }
        testID="personalization_current_location"
      />
      {shownError && <AnnouncedText style={styles.error}>{shownError.errorMessage}</AnnouncedText>}
    </View>
  );
}

const styles = createStyles(({ texts }) => ({
  options: { paddingBottom: 8 },
  error: {
    paddingLeft: 68,
    paddingRight: 16,
    paddingBottom: 12,
    ...texts.error,
  },
}));

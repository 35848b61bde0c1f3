/** The ways to say where to deliver: a saved address, a pincode, or where the device is. */
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { useAutoDismiss } from '@/ui/useAutoDismiss';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { getUserSelectedTypeAndData } from '../state/chosenLocation';
import {
  getGeoSegmentApiErrorResponseDataForUi,
  getGeoSegmentFetching,
  personalisationGetGeoSegmentUiErrorReset,
} from '../state/geoSegment';
import { locationTexts } from '../state/texts';
import { AddressSection } from './AddressSection';
import type { HostPage } from './DeliveryLocation';
import { createChooseActions, showPincodeFormActions } from './drawerActions';
import { OptionRow } from './OptionRow';

export function LocationTypeSelector(host: HostPage) {
  const dispatch = useDispatch();
  const refusal = useSelector(getGeoSegmentApiErrorResponseDataForUi);
  const { userSelectedLocationType } = useSelector(getUserSelectedTypeAndData);
  const fetching = useSelector(getGeoSegmentFetching);
  useAutoDismiss(!!refusal.errorMessage && refusal, 5000, () =>
    dispatch(personalisationGetGeoSegmentUiErrorReset()),
  );
  return (
    <View style={styles.ways}>
      <AddressSection {...host} />
      <OptionRow
        icon="parcel"
        label={locationTexts.ENTER_PINCODE}
        onPress={() => showPincodeFormActions.forEach(dispatch)}
        testID="personalization_pincode_option"
      />
      <OptionRow
        icon="pin"
        label={locationTexts.LATLONG_TITLE}
        busy={fetching && userSelectedLocationType === 'latlong'}
        onPress={() => createChooseActions('latlong', { ...host, typeLatLong: true }).forEach(dispatch)}
        testID="personalization_current_location"
      />
      {!!refusal.errorMessage && <AnnouncedText style={styles.refusal}>{refusal.errorMessage}</AnnouncedText>}
    </View>
  );
}

const styles = createStyles(({ texts }) => ({
  ways: { paddingBottom: 8 },
  refusal: {
    paddingLeft: 68,
    paddingRight: 16,
    paddingBottom: 12,
    ...texts.error,
  },
}));

import { useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { TextField } from '@/ui/views/TextField';
import { getUserSelectedTypeAndData, setUserSelectedPincodeData } from '../state/chosenLocation';
import {
  getGeoSegmentApiErrorResponseDataForUi,
  getGeoSegmentFetching,
  personalisationGetGeoSegmentUiErrorReset,
} from '../state/geoSegment';
import { locationTexts } from '../state/texts';
import type { HostPage } from './DeliveryLocation';
import { choose } from './drawerSteps';

/** Keeps what was typed while the other ways are on show. */
export function PincodeForm({ isShown, ...host }: HostPage & { isShown: boolean }) {
  const dispatch = useDispatch();
  const [pincode, setPincode] = useState('');
  const [isIncomplete, setIsIncomplete] = useState(false);
  const { errorMessage } = useSelector(getGeoSegmentApiErrorResponseDataForUi);
  const { userSelectedLocationType } = useSelector(getUserSelectedTypeAndData);
  const busy = useSelector(getGeoSegmentFetching) && userSelectedLocationType === 'pincode';
  if (!isShown) return null;

  const submit = () => {
    if (busy) return;
    setIsIncomplete(pincode.length < 6);
    if (pincode.length < 6) return;
    const chosen = setUserSelectedPincodeData({ userSelectedPincode: pincode });
    choose('pincode', { ...host, pincode }, chosen).forEach(dispatch);
  };
  return (
    <View style={styles.form}>
      <TextField
        label="Pincode"
        placeholder="Enter 6-digit pincode"
        prefix={locationTexts.DELIVER_TO}
        error={isIncomplete ? 'Please enter a valid 6-digit pincode' : errorMessage}
        value={pincode}
        onChangeText={(text) => {
          // Pincodes are often written with a blank in the middle.
          setPincode(text.replace(/\D/g, '').slice(0, 6));
          setIsIncomplete(false);
          dispatch(personalisationGetGeoSegmentUiErrorReset());
        }}
        onSubmitEditing={submit}
        editable={!busy}
        inputMode="numeric"
        autoComplete="postal-code"
        autoFocus
        testID="personalization_pincode_input"
      />
      <Button label="SUBMIT" onPress={submit} busy={busy} testID="personalization_pincode_submit" />
    </View>
  );
}

const styles = createStyles(() => ({ form: { padding: 16, paddingTop: 8, gap: 16 } }));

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
import { createChooseActions } from './drawerActions';

interface Props {
  host: HostPage;
  pincode: string;
  onChange: (pincode: string) => void;
}

export function PincodeForm({ host, pincode, onChange }: Props) {
  const dispatch = useDispatch();
  /** Until then, a refusal is about a place that was chosen in another way. */
  const [isSubmitted, setSubmitted] = useState(false);
  const { errorMessage } = useSelector(getGeoSegmentApiErrorResponseDataForUi);
  const { userSelectedLocationType } = useSelector(getUserSelectedTypeAndData);
  const busy = useSelector(getGeoSegmentFetching) && userSelectedLocationType === 'pincode';
  const isIncomplete = pincode.length < 6;

  const submit = () => {
    if (busy) return;
    setSubmitted(true);
    if (isIncomplete) return;
    const chosen = setUserSelectedPincodeData({ userSelectedPincode: pincode });
    createChooseActions('pincode', { ...host, pincode }, chosen).forEach(dispatch);
  };
  return (
    <View style={styles.form}>
      <TextField
        label="Pincode"
        placeholder="Enter 6-digit pincode"
        prefix={locationTexts.DELIVER_TO}
        error={isSubmitted && (isIncomplete ? 'Please enter a valid 6-digit pincode' : errorMessage)}
        value={pincode}
        onChangeText={(text) => {
          // Pincodes are often written with a blank in the middle.
          onChange(text.replace(/\D/g, '').slice(0, 6));
          setSubmitted(false);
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

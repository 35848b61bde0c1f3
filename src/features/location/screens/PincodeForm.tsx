import { useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { TextField } from '@/ui/views/TextField';
import { getChosenLocation, setChosenPincode } from '../state/chosenLocation';
import { clearLocationError, getLocationError, isLocationLoading } from '../state/deliveryLocation';
import { locationTexts } from '../state/texts';
import type { PageProps } from './DeliveryLocation';
import { createChooseLocationActions } from './drawerActions';

const PINCODE_LENGTH = 6;

interface Props {
  pageProps: PageProps;
  pincode: string;
  onChange: (pincode: string) => void;
}

export function PincodeForm({ pageProps, pincode, onChange }: Props) {
  const dispatch = useDispatch();
  /**
   * Whether the typed pincode was submitted. Until then, the form shows no error, because an error in the store comes
   * from another choice, such as the device's position.
   */
  const [isSubmitted, setSubmitted] = useState(false);
  const { errorMessage } = useSelector(getLocationError);
  const { userSelectedLocationType } = useSelector(getChosenLocation);
  const busy = useSelector(isLocationLoading) && userSelectedLocationType === 'pincode';
  const isIncomplete = pincode.length < PINCODE_LENGTH;

  const submit = () => {
    if (busy) return;
    setSubmitted(true);
    if (isIncomplete) return;
    const storeChoiceAction = setChosenPincode({ userSelectedPincode: pincode });
    createChooseLocationActions('pincode', { ...pageProps, pincode }, storeChoiceAction).forEach(dispatch);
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
          // Pincodes are often written with a space in the middle.
          onChange(text.replace(/\D/g, '').slice(0, PINCODE_LENGTH));
          setSubmitted(false);
          dispatch(clearLocationError());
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

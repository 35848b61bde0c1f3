import { useEffect, useEffectEvent, useState } from 'react';
import { useDispatch, useStore } from 'react-redux';
import { useSubmit } from '@/services/useRequest';
import type { RootState } from '@/shell/store/reducers';
import {
  getPincodeServiceabilityData,
  getSelectedAddress,
  newAddressRequest,
  type PincodeServiceabilityResponse,
  pincodeRequest,
  quickCheckoutPincodeServiceabilityClear,
  quickCheckoutPincodeServiceabilityFailure,
  quickCheckoutPincodeServiceabilitySuccess,
} from '../../state/addresses';
import { INVALID_PINCODE } from '../../state/texts';

/** Minimum time for which the spinners are shown. Without it, they would flicker when a response arrives quickly. */
const MIN_SPINNER_MS = 800;

interface PincodeLookup {
  /** The lookup in progress. */
  pending?: { pincode: string; startedAt: number };
  /** The city and state of the pincode. */
  location?: PincodeServiceabilityResponse;
  error?: 'notServed' | 'requestFailed';
}

/**
 * Restores the delivery data of the selected address when the form closes. The pincode lookups of the form overwrite
 * this data, because both use the same slice of the store.
 */
function useRestoreServiceability() {
  const { dispatch, getState } = useStore<RootState>();
  useEffect(() => {
    const { data, error, fetched } = getPincodeServiceabilityData(getState());
    const selectedId = getSelectedAddress(getState());
    return () => {
      const isNewAddressBeingSaved = newAddressRequest.read(getState()).fetching;
      const isOtherAddressSelected = getSelectedAddress(getState()) !== selectedId;
      if (isNewAddressBeingSaved || isOtherAddressSelected || !fetched) return;
      dispatch(quickCheckoutPincodeServiceabilityClear());
      dispatch(
        error
          ? quickCheckoutPincodeServiceabilityFailure(error)
          : quickCheckoutPincodeServiceabilitySuccess(data),
      );
    };
  }, [dispatch, getState]);
}

/**
 * Looks up the city and state for the pincode that the shopper types. The hook keeps the result itself, because saving
 * the address starts another lookup, which replaces the result in the store. If that lookup fails, the form still has
 * the city for the next attempt.
 */
export function usePincodeLookup() {
  useRestoreServiceability();
  const dispatch = useDispatch();
  const { data, error, isSubmitting, send } = useSubmit(pincodeRequest);
  const [{ pending, ...result }, setLookup] = useState<PincodeLookup>({});

  const finishLookup = useEffectEvent(() => {
    if (error) {
      const isNotServed = error.apiErrorMessage === INVALID_PINCODE;
      setLookup({ error: isNotServed ? 'notServed' : 'requestFailed' });
      return;
    }
    const isForPincode = String(data.pincode) === pending?.pincode;
    const isComplete = data.city && data.state?.name;
    setLookup(isForPincode && isComplete ? { location: data } : { error: 'requestFailed' });
  });
  // Show the result when the response has arrived and the spinners have been visible long enough.
  useEffect(() => {
    if (!pending || isSubmitting) return;
    const remainingMs = pending.startedAt + MIN_SPINNER_MS - Date.now();
    const timer = setTimeout(() => finishLookup(), remainingMs);
    return () => clearTimeout(timer);
  }, [pending, isSubmitting]);

  const clearLookup = () => {
    setLookup({});
    dispatch(quickCheckoutPincodeServiceabilityClear());
  };
  const lookUp = (pincode: string) => {
    clearLookup();
    setLookup({ pending: { pincode, startedAt: Date.now() } });
    send({ pincode });
  };
  return { ...result, isLookingUp: !!pending, lookUp, clearLookup };
}

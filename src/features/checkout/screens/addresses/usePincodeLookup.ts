import { useEffect, useEffectEvent, useState } from 'react';
import { useDispatch, useStore } from 'react-redux';
import { useSubmit } from '@/services/useRequest';
import type { RootState } from '@/shell/store/reducers';
import {
  clearPincodeServiceability,
  getPincodeServiceabilityState,
  getSelectedAddressId,
  newAddressRequest,
  type PincodeServiceabilityResponse,
  pincodeRequest,
  pincodeServiceabilityFailure,
  pincodeServiceabilitySuccess,
} from '../../state/addresses';
import { INVALID_PINCODE_MESSAGE } from '../../state/texts';

/** Minimum time for which the spinners are shown. Without it, they would flicker when a response arrives quickly. */
const MIN_SPINNER_MS = 800;

interface PincodeLookup {
  /** The lookup in progress, if there is one. */
  pendingQuery?: { pincode: string; startedAt: number };
  /** The city and state of the pincode. */
  location?: PincodeServiceabilityResponse;
  error?: 'notServed' | 'requestFailed';
}

/**
 * Restores the delivery data of the selected address when the form closes. The form's own lookups overwrite this data,
 * because they use the same slice of the store.
 */
export function useRestoreServiceabilityOnClose() {
  const { dispatch, getState } = useStore<RootState>();
  useEffect(() => {
    const before = getPincodeServiceabilityState(getState());
    const selectedIdBefore = getSelectedAddressId(getState());
    return () => {
      const isNewAddressBeingSaved = newAddressRequest.read(getState()).fetching;
      const isOtherAddressSelected = getSelectedAddressId(getState()) !== selectedIdBefore;
      // If another address is being saved or was selected, keep its data.
      if (isNewAddressBeingSaved || isOtherAddressSelected) return;
      // Without earlier data, no address was selected, so there is nothing to restore.
      if (!before.fetched) return;
      // Cancel a lookup that is still running. Otherwise, its response would replace the restored data.
      dispatch(clearPincodeServiceability());
      dispatch(
        before.error ? pincodeServiceabilityFailure(before.error) : pincodeServiceabilitySuccess(before.data),
      );
    };
  }, [dispatch, getState]);
}

/**
 * Looks up the city and state for the pincode that the shopper types. The result is kept in the state of the form, not
 * only in the store. Saving the address starts another lookup, and if that fails, the form still needs the city for the
 * next attempt.
 */
export function usePincodeLookup() {
  const dispatch = useDispatch();
  const { data, error, isSubmitting, send } = useSubmit(pincodeRequest);
  const [{ pendingQuery, ...result }, setLookup] = useState<PincodeLookup>({});

  const showResult = useEffectEvent(() => {
    if (error) {
      const isNotServed = error.apiErrorMessage === INVALID_PINCODE_MESSAGE;
      setLookup({ error: isNotServed ? 'notServed' : 'requestFailed' });
      return;
    }
    const isForTypedPincode = String(data.pincode) === pendingQuery?.pincode;
    const isComplete = data.city && data.state?.name;
    setLookup(isForTypedPincode && isComplete ? { location: data } : { error: 'requestFailed' });
  });
  // Show the result when the response has arrived and the spinners have been visible long enough.
  useEffect(() => {
    if (!pendingQuery || isSubmitting) return;
    const remainingMs = pendingQuery.startedAt + MIN_SPINNER_MS - Date.now();
    const timer = setTimeout(() => showResult(), remainingMs);
    return () => clearTimeout(timer);
  }, [pendingQuery, isSubmitting]);

  const clearLookup = () => {
    setLookup({});
    dispatch(clearPincodeServiceability());
  };
  const lookUp = (pincode: string) => {
    clearLookup();
    setLookup({ pendingQuery: { pincode, startedAt: Date.now() } });
    send({ pincode });
  };
  return { ...result, isLookingUp: !!pendingQuery, lookUp, clearLookup };
}

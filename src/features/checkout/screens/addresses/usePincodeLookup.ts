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

/** A quick answer would make the spinners flicker. */
const MIN_SPINNER_MS = 800;

interface PincodeLookup {
  asked?: { pincode: string; at: number };
  place?: PincodeServiceabilityResponse;
  /** The shop doesn't deliver there, or nobody could tell. */
  problem?: 'refused' | 'failed';
}

/** Lookups of a new address share their place in the store with the one that the order goes to. */
function useRestoreServiceability() {
  const { dispatch, getState } = useStore<RootState>();
  useEffect(() => {
    const { data, error, fetched } = getPincodeServiceabilityData(getState());
    const chosen = getSelectedAddress(getState());
    return () => {
      const isReplaced =
        newAddressRequest.read(getState()).fetching || getSelectedAddress(getState()) !== chosen;
      if (isReplaced || !fetched) return;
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
 * Where the pincode lies that is being typed. What was found stays here, because saving the address asks again: its
 * failure would take the city from a form that is otherwise ready for the next try.
 */
export function usePincodeLookup() {
  useRestoreServiceability();
  const dispatch = useDispatch();
  const { data, error, isAwaited, send } = useSubmit(pincodeRequest);
  const [{ asked, ...found }, setFound] = useState<PincodeLookup>({});

  const settle = useEffectEvent(() => {
    const isWhole = String(data.pincode) === asked?.pincode && data.city && data.state?.name;
    if (!error && isWhole) setFound({ place: data });
    else setFound({ problem: error && error.apiErrorMessage === INVALID_PINCODE ? 'refused' : 'failed' });
  });
  useEffect(() => {
    if (!asked || isAwaited) return;
    const timer = setTimeout(() => settle(), asked.at + MIN_SPINNER_MS - Date.now());
    return () => clearTimeout(timer);
  }, [asked, isAwaited]);

  const forget = () => {
    setFound({});
    dispatch(quickCheckoutPincodeServiceabilityClear());
  };
  const lookUp = (pincode: string) => {
    forget();
    setFound({ asked: { pincode, at: Date.now() } });
    send({ pincode });
  };
  return { ...found, isLookingUp: !!asked, lookUp, forget };
}

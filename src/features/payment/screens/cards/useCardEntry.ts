import { useEffect, useRef, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { CardForm } from '../../state/cardForm';
import type {
  updatePaymentDataWithEmiDataAction,
  updatePaymentDataWithPayByCardDataAction,
} from '../../state/paymentDetails';
import { getPaymentData } from '../../state/selectors';
import { type CardFields, getFieldErrors, getNetworkByNumber } from './cardRules';

export const EMPTY_FIELDS: CardFields = { cardNumber: '', cardHolderName: '', expiryDate: '', cardCvv: '' };

export const isCardComplete = (fields: CardFields) =>
  Object.values(getFieldErrors(fields)).every((error) => !error);

/**
 * Holds the card details that the shopper enters in a form. As soon as they are complete, also puts them into the store
 * for the payment.
 */
export function useCardEntry<Entry extends CardFields>(
  emptyEntry: Entry,
  /** Converts the entry for the store. Returns null while something is missing or wrong. */
  toCardForm: (entry: Entry) => CardForm | null,
  updatePaymentDataAction:
    | typeof updatePaymentDataWithPayByCardDataAction
    | typeof updatePaymentDataWithEmiDataAction,
) {
  const dispatch = useDispatch();
  const [entry, setEntry] = useState(emptyEntry);
  const [visitedFields, setVisitedFields] = useState<readonly (keyof CardFields)[]>([]);
  const { formData: storedForm } = useSelector(getPaymentData);
  /** Form that this hook has put into the store, or null if the entry was incomplete. */
  const lastStoredForm = useRef<CardForm>(null);

  useEffect(() => {
    const completeForm = toCardForm(entry);
    lastStoredForm.current = completeForm;
    dispatch(updatePaymentDataAction({ enablePayNowButton: !!completeForm, formData: completeForm }));
  }, [dispatch, entry, toCardForm, updatePaymentDataAction]);
  useEffect(() => {
    // If the store has lost a complete card, a payment has ended and removed it. Then the form must be emptied, too.
    const hasPaymentEnded = !storedForm && !!lastStoredForm.current;
    if (!hasPaymentEnded) return;
    setEntry(emptyEntry);
    setVisitedFields([]);
  }, [storedForm, emptyEntry]);
  useEffect(() => {
    const removeCardFromStore = () => void dispatch(updatePaymentDataAction({ formData: null }));
    return removeCardFromStore;
  }, [dispatch, updatePaymentDataAction]);

  const errors = getFieldErrors(entry);
  return {
    entry,
    network: getNetworkByNumber(entry.cardNumber),
    isNumberValid: !errors.cardNumber,
    /** Takes a function of the current entry, because a phone can fill in several fields at the same moment. */
    updateEntry: setEntry as (update: (current: Entry) => Entry) => void,
    markFieldVisited: (field: keyof CardFields) => setVisitedFields((fields) => [...fields, field]),
    /** Returns the error of a field, but only after the shopper has left the field. */
    getVisibleError: (field: keyof CardFields) =>
      (visitedFields.includes(field) && errors[field]) || undefined,
  };
}

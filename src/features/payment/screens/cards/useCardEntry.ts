/**
 * State of a form for card details. The details are in the store only while they are complete and the form is open. The
 * payment takes them from there.
 */
import { useEffect, useRef, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { CardForm } from '../../state/cardForm';
import type {
  updatePaymentDataWithEmiDataAction,
  updatePaymentDataWithPayByCardDataAction,
} from '../../state/paymentDetails';
import { getPaymentDataReduxState } from '../../state/selectors';
import { type CardFields, getFieldErrors, getIssuerByNumber } from './cardRules';

export const EMPTY_FIELDS: CardFields = { cardNumber: '', cardHolderName: '', expiryDate: '', cardCvv: '' };

export const isCardComplete = (fields: CardFields) =>
  Object.values(getFieldErrors(fields)).every((error) => !error);

export function useCardEntry<Entry extends CardFields>(
  emptyEntry: Entry,
  /** Converts the entry for the store. Returns null while something is missing or wrong. */
  toCardForm: (entry: Entry) => CardForm | null,
  updateStore: typeof updatePaymentDataWithPayByCardDataAction | typeof updatePaymentDataWithEmiDataAction,
) {
  const dispatch = useDispatch();
  const [entry, setEntry] = useState(emptyEntry);
  const [visitedFields, setVisitedFields] = useState<readonly (keyof CardFields)[]>([]);
  const { formData: storedForm } = useSelector(getPaymentDataReduxState);
  const sentForm = useRef<CardForm>(null);

  useEffect(() => {
    sentForm.current = toCardForm(entry);
    dispatch(updateStore({ enablePayNowButton: !!sentForm.current, formData: sentForm.current }));
  }, [dispatch, entry, toCardForm, updateStore]);
  useEffect(() => {
    // A payment removes the card from the store when it ends. The form is emptied then, too.
    const hasPaymentEnded = !storedForm && !!sentForm.current;
    if (!hasPaymentEnded) return;
    setEntry(emptyEntry);
    setVisitedFields([]);
  }, [storedForm, emptyEntry]);
  useEffect(() => () => void dispatch(updateStore({ formData: null })), [dispatch, updateStore]);

  const errors = getFieldErrors(entry);
  return {
    entry,
    issuer: getIssuerByNumber(entry.cardNumber),
    isNumberValid: !errors.cardNumber,
    /** Takes a function of the current entry, because a phone can fill in several fields at the same moment. */
    updateEntry: setEntry as (update: (current: Entry) => Entry) => void,
    markFieldVisited: (field: keyof CardFields) => setVisitedFields((fields) => [...fields, field]),
    /** Returns the error of a field, but only after the shopper has left the field. */
    getVisibleError: (field: keyof CardFields) =>
      (visitedFields.includes(field) && errors[field]) || undefined,
  };
}

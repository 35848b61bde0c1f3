/** A card as it is typed in. What makes it whole goes to the store, and leaves it with the form. */
import { useEffect, useRef, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { CardForm } from '../../state/cardForm';
import type {
  updatePaymentDataWithEmiDataAction,
  updatePaymentDataWithPayByCardDataAction,
} from '../../state/paymentDetails';
import { getPaymentDataReduxState } from '../../state/selectors';
import { type CardFields, issuerOfNumber, problemsOf } from './cardRules';

export const EMPTY_FIELDS: CardFields = { cardNumber: '', cardHolderName: '', expiryDate: '', cardCvv: '' };

export const isWhole = (entry: CardFields) => Object.values(problemsOf(entry)).every((problem) => !problem);

export function useCardEntry<Entry extends CardFields>(
  empty: Entry,
  /** Null while something is missing or wrong. */
  formOf: (entry: Entry) => CardForm | null,
  store: typeof updatePaymentDataWithPayByCardDataAction | typeof updatePaymentDataWithEmiDataAction,
) {
  const dispatch = useDispatch();
  const [entry, setEntry] = useState(empty);
  const [left, setLeft] = useState<readonly (keyof CardFields)[]>([]);
  const { formData: stored } = useSelector(getPaymentDataReduxState);
  const given = useRef<CardForm>(null);

  useEffect(() => {
    given.current = formOf(entry);
    dispatch(store({ enablePayNowButton: !!given.current, formData: given.current }));
  }, [dispatch, entry, formOf, store]);
  useEffect(() => {
    // A payment has ended, and took the card out of the store.
    if (stored || !given.current) return;
    setEntry(empty);
    setLeft([]);
  }, [stored, empty]);
  useEffect(() => () => void dispatch(store({ formData: null })), [dispatch, store]);

  const problems = problemsOf(entry);
  return {
    entry,
    issuer: issuerOfNumber(entry.cardNumber),
    hasNumber: !problems.cardNumber,
    /** What a phone fills in comes all at once, so each change builds on the last. */
    change: setEntry as (read: (last: Entry) => Entry) => void,
    leave: (field: keyof CardFields) => setLeft((fields) => [...fields, field]),
    /** Told once the shopper has left the field. */
    problemWith: (field: keyof CardFields) => (left.includes(field) && problems[field]) || undefined,
  };
}

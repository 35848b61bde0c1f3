import { useEffect, useEffectEvent } from 'react';
import { Pressable, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { RBI_GUIDLINE_MESSAGE } from '@/config/appConstants';
import { createStyles } from '@/ui/theme';
import { CheckboxIcon } from '@/ui/views/CheckboxIcon';
import { ExplanationButton } from '@/ui/views/ExplanationButton';
import { applyBankOfferForNewCardAction, removeBankOfferOfEditedCard } from '../../state/bankOffers';
import type { CardFormRecord } from '../../state/cardForm';
import { updatePaymentDataWithPayByCardDataAction } from '../../state/paymentDetails';
import { getIsBankOfferFeatureEnabledStatusSelector } from '../../state/selectors';
import { TermsAndConditions } from '../methods/TermsAndConditions';
import { CardFieldSet } from './CardFieldSet';
import { getNetworkByNumber } from './cardRules';
import { EMPTY_FIELDS, isCardComplete, useCardEntry } from './useCardEntry';

type FormType = CardFormRecord['formType'];

const createEmptyCard = (formType: FormType) => ({ ...EMPTY_FIELDS, formType, saveCardStatus: false });
const EMPTY_CARDS = { NEW_CARD: createEmptyCard('NEW_CARD'), FRESH_CARD: createEmptyCard('FRESH_CARD') };
const TEST_ID_PREFIXES = {
  NEW_CARD: 'PAYMENT_PAGE_SAVEDCARD_NEW_CARD_FORM_',
  FRESH_CARD: 'PAYMENT_PAGE_FRESHCARD_FORM_',
};

/** Converts the entered card for the payment. Returns null while the card is incomplete or has errors. */
function toCardForm(card: ReturnType<typeof createEmptyCard>): CardFormRecord | null {
  if (!isCardComplete(card)) return null;
  // A card number doesn't show whether the card is a credit or a debit card, so all are sent as credit cards.
  return { ...card, cardType: 'CREDIT_CARD', cardIssuer: getNetworkByNumber(card.cardNumber).cardIssuer };
}

/** Form for a new card. Applies the offer of the card's bank as soon as the card number is complete. */
export function CardForm({ formType }: { formType: FormType }) {
  const dispatch = useDispatch();
  const emptyCard = EMPTY_CARDS[formType];
  const cardEntry = useCardEntry(emptyCard, toCardForm, updatePaymentDataWithPayByCardDataAction);
  const { entry, isNumberValid, updateEntry } = cardEntry;
  const areOffersEnabled = useSelector(getIsBankOfferFeatureEnabledStatusSelector);
  const validCardNumber = isNumberValid ? entry.cardNumber : '';
  const removeOffer = useEffectEvent(() => {
    // If a payment has emptied the form, keep the offer, so that the total stays the same until the shopper enters
    // another card.
    const isFormEmpty = entry === emptyCard;
    if (!isFormEmpty) dispatch(removeBankOfferOfEditedCard());
  });
  useEffect(() => {
    if (!areOffersEnabled) return undefined;
    if (!validCardNumber) {
      removeOffer();
      return undefined;
    }
    // The store needs the number to request the offer again when the total changes.
    const storeCardNumber = (typedCardNumber: string) =>
      void dispatch(updatePaymentDataWithPayByCardDataAction({ typedCardNumber }));
    storeCardNumber(validCardNumber);
    dispatch(applyBankOfferForNewCardAction({ cardFormType: formType, cardNumber: validCardNumber }));
    return () => storeCardNumber('');
  }, [dispatch, areOffersEnabled, formType, validCardNumber]);
  const id = TEST_ID_PREFIXES[formType];
  return (
    <View testID={`${id}CONTAINER`} style={styles.form}>
      <CardFieldSet cardEntry={cardEntry} id={id} />
      <View testID={`${id}SAVE_CARD_CONTAINER`} style={styles.saving}>
        <Pressable
          testID={`${id}SAVE_CARD_CHECKBOX`}
          style={({ pressed }) => [styles.choice, pressed && styles.pressed]}
          onPress={() => updateEntry((current) => ({ ...current, saveCardStatus: !current.saveCardStatus }))}
          accessibilityRole="checkbox"
          aria-checked={entry.saveCardStatus}
        >
          <CheckboxIcon isChecked={entry.saveCardStatus} />
          <Text testID={`${id}SAVE_CARD_LABEL`} style={styles.label}>
            Save this card for future transactions
          </Text>
        </Pressable>
        <View>
          <ExplanationButton
            label="How is my card saved?"
            testID="SaveCardTooltip"
            explanation={<Text style={styles.label}>{RBI_GUIDLINE_MESSAGE}</Text>}
          />
        </View>
      </View>
      <TermsAndConditions />
    </View>
  );
}

const styles = createStyles(({ texts }) => ({
  form: { gap: 12 },
  saving: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingRight: 14 },
  choice: { flex: 1, minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 12 },
  pressed: { opacity: 0.6 },
  label: { ...texts.body, flexShrink: 1 },
}));

import { useEffect, useEffectEvent } from 'react';
import { Pressable, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { RBI_GUIDLINE_MESSAGE } from '@/config/appConstants';
import { createStyles } from '@/ui/theme';
import { ExplanationButton } from '@/ui/views/ExplanationButton';
import { TickBox } from '@/ui/views/TickBox';
import {
  applyBankOfferForNewCardAction,
  resetBankOfferOnIncorrectNewOrFreshCardFormStateAction,
} from '../../state/bankOffers';
import type { CardFormRecord } from '../../state/cardForm';
import { updatePaymentDataWithPayByCardDataAction } from '../../state/paymentDetails';
import { getIsBankOfferFeatureEnabledStatusSelector } from '../../state/selectors';
import { TermsAndConditions } from '../methods/TermsAndConditions';
import { CardFieldSet } from './CardFieldSet';
import { issuerOfNumber } from './cardRules';
import { EMPTY_FIELDS, isWhole, useCardEntry } from './useCardEntry';

type FormType = CardFormRecord['formType'];

const emptyCard = (formType: FormType) => ({ ...EMPTY_FIELDS, formType, saveCardStatus: false });
const EMPTY = { NEW_CARD: emptyCard('NEW_CARD'), FRESH_CARD: emptyCard('FRESH_CARD') };
const IDS = { NEW_CARD: 'PAYMENT_PAGE_SAVEDCARD_NEW_CARD_FORM_', FRESH_CARD: 'PAYMENT_PAGE_FRESHCARD_FORM_' };

const formOf = (card: ReturnType<typeof emptyCard>): CardFormRecord | null =>
  isWhole(card)
    ? { ...card, cardType: 'CREDIT_CARD', cardIssuer: issuerOfNumber(card.cardNumber).cardIssuer }
    : null;

export function CardForm({ formType }: { formType: FormType }) {
  const dispatch = useDispatch();
  const card = useCardEntry(EMPTY[formType], formOf, updatePaymentDataWithPayByCardDataAction);
  const hasOffers = useSelector(getIsBankOfferFeatureEnabledStatusSelector);
  const { entry, hasNumber, change } = card;
  const cardNumber = hasNumber ? entry.cardNumber : '';
  const takeOfferBack = useEffectEvent(() => {
    // Not when a payment has emptied the form: the sum stays as it is until there is another card.
    if (entry !== EMPTY[formType]) dispatch(resetBankOfferOnIncorrectNewOrFreshCardFormStateAction());
  });
  useEffect(() => {
    if (!hasOffers) return undefined;
    if (!cardNumber) {
      takeOfferBack();
      return undefined;
    }
    const keep = (typedCardNumber: string) =>
      void dispatch(updatePaymentDataWithPayByCardDataAction({ typedCardNumber }));
    keep(cardNumber);
    dispatch(applyBankOfferForNewCardAction({ cardFormType: formType, cardNumber }));
    return () => keep('');
  }, [dispatch, hasOffers, formType, cardNumber]);
  const id = IDS[formType];
  return (
    <View testID={`${id}CONTAINER`} style={styles.form}>
      <CardFieldSet card={card} id={id} />
      <View testID={`${id}SAVE_CARD_CONTAINER`} style={styles.saving}>
        <Pressable
          testID={`${id}SAVE_CARD_CHECKBOX`}
          style={({ pressed }) => [styles.choice, pressed && styles.pressed]}
          onPress={() => change((last) => ({ ...last, saveCardStatus: !last.saveCardStatus }))}
          accessibilityRole="checkbox"
          aria-checked={entry.saveCardStatus}
        >
          <TickBox isTicked={entry.saveCardStatus} />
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

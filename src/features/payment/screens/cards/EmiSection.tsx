/** Paying in instalments: a bank, how long it lends the money, and its card. */
import { useEffect } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTotalPriceSelector } from '@/features/checkout/state/cart';
import { getFormattedPrice } from '@/services/amounts';
import { createStyles } from '@/ui/theme';
import type { EmiForm } from '../../state/cardForm';
import { type EmiBank, type EmiPlan, getSelectedEmiDurationDetails } from '../../state/emi';
import { updatePaymentDataWithEmiDataAction } from '../../state/paymentDetails';
import { getEmiDetailsSelector } from '../../state/selectors';
import { TermsAndConditions } from '../methods/TermsAndConditions';
import { CardFieldSet } from './CardFieldSet';
import { type CardFields, issuerOfNumber } from './cardRules';
import { Picker } from './Picker';
import { EMPTY_FIELDS, isWhole, useCardEntry } from './useCardEntry';

const ID = 'PAYMENT_PAGE_EMI_';

/** What the money costs. */
function Interest({ plan: { rate, emiTotal } }: { plan: EmiPlan }) {
  const interest = getFormattedPrice(emiTotal - useSelector(getTotalPriceSelector));
  return (
    <View testID={`${ID}DURATION_INFO`}>
      <Text style={styles.small}>
        An additional charge at the rate of {rate}% per annum would be charged on your credit card.
      </Text>
      {interest !== 0 && <Text style={styles.small}>Total interest paid will be ₹{interest}</Text>}
      <Text style={styles.small}>Taxes applicable on interest paid to the bank.</Text>
    </View>
  );
}

interface Entry extends CardFields {
  bank?: EmiBank;
  plan?: EmiPlan;
}
const EMPTY: Entry = EMPTY_FIELDS;

const formOf = ({ bank, plan, ...card }: Entry): EmiForm | null =>
  bank && plan && isWhole(card)
    ? {
        formType: 'EMI',
        ...card,
        cardType: 'CREDIT_CARD',
        cardIssuer: issuerOfNumber(card.cardNumber).cardIssuer,
        saveCardStatus: false,
        emiDuration: plan.tenureId,
        ...getSelectedEmiDurationDetails(bank, plan),
      }
    : null;

export function EmiSection() {
  const { bankList } = useSelector(getEmiDetailsSelector);
  const card = useCardEntry(EMPTY, formOf, updatePaymentDataWithEmiDataAction);
  const { change } = card;
  const { bank, plan } = card.entry;
  // New terms, for another sum.
  useEffect(() => change((last) => ({ ...last, bank: undefined, plan: undefined })), [change, bankList]);
  const plans = bank?.emiPlans ?? [];
  return (
    <View testID={`${ID}SECTION_CONTAINER`} style={styles.section}>
      <Text testID={`${ID}SECTION_HEADER_TITLE`} style={styles.title} accessibilityRole="header">
        Enter EMI details
      </Text>
      <View testID={`${ID}FORM_CONTAINER`} style={styles.section}>
        <Picker
          label="Choose your bank"
          title="Select Bank"
          placeholder="Select bank"
          options={bankList.map(({ issuerCode, name }) => ({ key: issuerCode, text: name }))}
          chosen={bank?.issuerCode}
          // Each bank has plans of its own.
          onChoose={(code) =>
            change((last) => ({
              ...last,
              bank: bankList.find(({ issuerCode }) => issuerCode === code),
              plan: undefined,
            }))
          }
          id={`${ID}BANK_SELECTION_`}
        />
        <Picker
          label="EMI duration"
          title="Select EMI Duration"
          placeholder="Select EMI duration"
          options={plans.map(({ tenureId, label }) => ({ key: tenureId, text: label }))}
          chosen={plan?.tenureId}
          onChoose={(id) =>
            change((last) => ({ ...last, plan: plans.find(({ tenureId }) => tenureId === id) }))
          }
          id={`${ID}DURATION_`}
          disabled={!bank}
        />
        {!!plan?.rate && <Interest plan={plan} />}
        <CardFieldSet card={card} id={ID} />
        <View testID={`${ID}TERMS_CONTAINER`}>
          <TermsAndConditions />
        </View>
      </View>
    </View>
  );
}

const styles = createStyles(({ texts }) => ({
  section: { gap: 12 },
  title: texts.strong,
  small: texts.small,
}));

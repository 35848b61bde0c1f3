/** Payment in instalments. The shopper chooses a bank and one of its plans, and enters a card of that bank. */
import { useEffect } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getCheckoutTotal } from '@/features/checkout/state/cart';
import { roundPrice } from '@/services/amounts';
import { createStyles } from '@/ui/theme';
import type { EmiForm } from '../../state/cardForm';
import { type EmiBank, type EmiPlan, toEmiDurationDetails } from '../../state/emi';
import { updatePaymentDataWithEmiDataAction } from '../../state/paymentDetails';
import { getEmiDetailsSelector } from '../../state/selectors';
import { TermsAndConditions } from '../methods/TermsAndConditions';
import { CardFieldSet } from './CardFieldSet';
import { type CardFields, getNetworkByNumber } from './cardRules';
import { Picker } from './Picker';
import { EMPTY_FIELDS, isCardComplete, useCardEntry } from './useCardEntry';

const ID = 'PAYMENT_PAGE_EMI_';

/** Shows the interest rate and how much interest the shopper pays for the instalments. */
function InterestInfo({ plan: { rate, emiTotal } }: { plan: EmiPlan }) {
  // `emiTotal` is the sum of all instalments, so 10,450 for a total of 10,000 means 450 interest.
  // Subtracting fractions can leave remainders, as 1000.3 - 1000 doesn't give exactly 0.3, so the
  // result is rounded before it is compared with 0 and shown.
  const interest = roundPrice(emiTotal - useSelector(getCheckoutTotal));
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

/**
 * The entry keeps the chosen bank and plan as whole objects, not only their keys. The plan must be
 * one of that bank's `emiPlans`, so code that changes the bank must also clear the plan.
 */
interface EmiEntry extends CardFields {
  bank?: EmiBank;
  plan?: EmiPlan;
}
const EMPTY_ENTRY: EmiEntry = EMPTY_FIELDS;

/** Converts the entry for the payment. Returns null while the bank, the plan or a part of the card is missing. */
function toEmiForm({ bank, plan, ...card }: EmiEntry): EmiForm | null {
  // `isCardComplete` only judges the card's fields, so the bank and the plan are checked
  // separately.
  if (!bank || !plan || !isCardComplete(card)) return null;
  // The order matters: later properties replace earlier ones of the same name, so the fixed values
  // win over the card's fields. The bank and plan objects were taken out of `card` above and only
  // go into the form as the details derived from them. `saveCardStatus` is false because this form
  // has no checkbox for saving the card.
  return {
    formType: 'EMI',
    ...card,
    cardType: 'CREDIT_CARD',
    cardIssuer: getNetworkByNumber(card.cardNumber).cardIssuer,
    saveCardStatus: false,
    emiDuration: plan.tenureId,
    ...toEmiDurationDetails(bank, plan),
  };
}

/**
 * Keeps the bank, the plan and the card in a single entry, so that `toEmiForm` can judge them
 * together. The pickers and the card fields all change it through `updateEntry`.
 */
export function EmiSection() {
  const { bankList } = useSelector(getEmiDetailsSelector);
  const cardEntry = useCardEntry(EMPTY_ENTRY, toEmiForm, updatePaymentDataWithEmiDataAction);
  const { updateEntry } = cardEntry;
  const { bank, plan } = cardEntry.entry;
  // Without this, the entry would keep a plan object from the old list, with its old rate and
  // amounts. The entered card stays. The effect depends on the identity of `bankList`, so a
  // selector that returned a new array each time would keep clearing the choice. It also runs on
  // mount, when nothing is chosen yet.
  useEffect(() => {
    // The plans depend on the total. When they change, the shopper must choose a bank and a plan again.
    updateEntry((current) => ({ ...current, bank: undefined, plan: undefined }));
  }, [updateEntry, bankList]);
  // Empty until a bank is chosen. The second picker is disabled during that time.
  const plans = bank?.emiPlans ?? [];
  // The pickers only know keys, so `onSelect` looks up the object again, and a key that isn't in
  // the list clears the choice. `InterestInfo` is left out while there is no plan or if its rate
  // is 0. The `!!` matters there, because React Native would try to render a bare 0 outside a
  // `Text`.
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
          selectedKey={bank?.issuerCode}
          onSelect={(code) =>
            updateEntry((current) => ({
              ...current,
              bank: bankList.find(({ issuerCode }) => issuerCode === code),
              // Each bank has its own plans.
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
          selectedKey={plan?.tenureId}
          onSelect={(id) =>
            updateEntry((current) => ({ ...current, plan: plans.find(({ tenureId }) => tenureId === id) }))
          }
          id={`${ID}DURATION_`}
          disabled={!bank}
        />
        {!!plan?.rate && <InterestInfo plan={plan} />}
        <CardFieldSet cardEntry={cardEntry} id={ID} />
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

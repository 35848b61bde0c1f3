/** Fields for a card that the shopper enters: number, name, expiry date and CVV. */
import { View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { TextField } from '@/ui/views/TextField';
import { CardLogo } from './CardLogo';
import { CvvTooltip } from './CvvTooltip';
import {
  type CardFields,
  formatCardCvv,
  formatCardExpiry,
  formatCardHolderName,
  formatCardNumber,
  getNetworkByNumber,
} from './cardRules';
import type { useCardEntry } from './useCardEntry';

/**
 * Generic, so that a form can keep more in its entry than the card, as the EMI form does with its
 * bank and plan.
 */
interface Props<Entry extends CardFields> {
  cardEntry: ReturnType<typeof useCardEntry<Entry>>;
  /** Prefix of the test IDs. */
  id: string;
}

/**
 * Holds no state itself. Each change is formatted first and then written with `updateEntry`, and
 * the field shows the text from the entry again, so characters that a formatter drops never stay
 * in the field. The updates copy the current entry, which keeps the other fields and whatever else
 * the form stores there.
 */
export function CardFieldSet<Entry extends CardFields>({ cardEntry, id }: Props<Entry>) {
  // `network` only selects the logo here. The CVV handler derives the network from
  // `current.cardNumber` instead, so that its format fits the entry being updated and not the one
  // of the last render.
  const { entry, network, updateEntry, markFieldVisited, getVisibleError } = cardEntry;
  // Builds the props that all four fields share. The test IDs join the form's prefix and the
  // field's part: `PAYMENT_PAGE_EMI_` and `CVV` give `PAYMENT_PAGE_EMI_CVV_FIELD`. `testIDPart` is
  // separate from `name` because the two differ, as in `cardCvv` and `CVV`.
  const getFieldProps = (name: keyof CardFields, testIDPart: string) => ({
    value: entry[name],
    error: getVisibleError(name),
    // Reports that the shopper has left the field. `getVisibleError` decides which error is shown,
    // so this component has no rules of its own for that.
    onBlur: () => markFieldVisited(name),
    returnKeyType: 'done' as const,
    testID: `${id}${testIDPart}_FIELD`,
    labelTestID: `${id}${testIDPart}_LABEL`,
    errorTestID: `${id}${testIDPart}_ERROR`,
  });
  return (
    <View style={styles.fields}>
      <View testID={`${id}CARD_NUMBER_CONTAINER`}>
        <TextField
          {...getFieldProps('cardNumber', 'CARD_NUMBER')}
          label="Card Number"
          placeholder="Enter Card Number"
          keyboardType="number-pad"
          autoComplete="cc-number"
          onChangeText={(text) =>
            updateEntry((current) => ({ ...current, cardNumber: formatCardNumber(text) }))
          }
        >
          {network.cardIssuer !== 'unknown' && (
            <CardLogo network={network.cardIssuer} testID={`${id}CARD_NUMBER_LOGO`} />
          )}
        </TextField>
      </View>
      <View testID={`${id}CARD_HOLDER_NAME_CONTAINER`}>
        <TextField
          {...getFieldProps('cardHolderName', 'CARD_HOLDER_NAME')}
          label="Name on Card"
          placeholder="Enter Name on card"
          autoComplete="cc-name"
          autoCapitalize="words"
          autoCorrect={false}
          onChangeText={(text) =>
            updateEntry((current) => ({ ...current, cardHolderName: formatCardHolderName(text) }))
          }
        />
      </View>
      <View style={styles.row}>
        <View testID={`${id}EXPIRY_DATE_CONTAINER`} style={styles.half}>
          <TextField
            {...getFieldProps('expiryDate', 'EXPIRY_DATE')}
            label="Expiry MM/YY"
            placeholder="MM/YY"
            keyboardType="number-pad"
            autoComplete="cc-exp"
            onChangeText={(text) =>
              updateEntry((current) => ({
                ...current,
                expiryDate: formatCardExpiry(text, current.expiryDate),
              }))
            }
          />
        </View>
        <View testID={`${id}CVV_CONTAINER`} style={styles.half}>
          <TextField
            {...getFieldProps('cardCvv', 'CVV')}
            label="CVV"
            placeholder="Enter CVV"
            keyboardType="number-pad"
            autoComplete="cc-csc"
            secureTextEntry
            onChangeText={(text) =>
              updateEntry((current) => ({
                ...current,
                cardCvv: formatCardCvv(text, getNetworkByNumber(current.cardNumber)),
              }))
            }
          >
            <CvvTooltip />
          </TextField>
        </View>
      </View>
    </View>
  );
}

/**
 * The expiry date and the CVV share the row equally. They are aligned at the top, so that an error
 * below one of them doesn't move the other.
 */
const styles = createStyles(() => ({
  fields: { gap: 12 },
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  half: { flex: 1 },
}));

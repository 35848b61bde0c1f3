/** Number, name, expiry and CVV: the same for every card that is typed in. */
import { View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { TextField } from '@/ui/views/TextField';
import { CardLogo } from './CardLogo';
import { CvvTooltip } from './CvvTooltip';
import {
  type CardFields,
  getFormattedCardCvvValue,
  getFormattedCardHolderName,
  getFormattedCardNumberFieldValue,
  getNormalizedCardExpiryValue,
  issuerOfNumber,
} from './cardRules';
import type { useCardEntry } from './useCardEntry';

interface Props<Entry extends CardFields> {
  card: ReturnType<typeof useCardEntry<Entry>>;
  /** What the test ids begin with. */
  id: string;
}

export function CardFieldSet<Entry extends CardFields>({ card, id }: Props<Entry>) {
  const { entry, issuer, change, leave, problemWith } = card;
  const fieldOf = (name: keyof CardFields, part: string) => ({
    value: entry[name],
    error: problemWith(name),
    onBlur: () => leave(name),
    returnKeyType: 'done' as const,
    testID: `${id}${part}_FIELD`,
    labelTestID: `${id}${part}_LABEL`,
    errorTestID: `${id}${part}_ERROR`,
  });
  return (
    <View style={styles.fields}>
      <View testID={`${id}CARD_NUMBER_CONTAINER`}>
        <TextField
          {...fieldOf('cardNumber', 'CARD_NUMBER')}
          label="Card Number"
          placeholder="Enter Card Number"
          keyboardType="number-pad"
          autoComplete="cc-number"
          onChangeText={(text) =>
            change((last) => ({ ...last, cardNumber: getFormattedCardNumberFieldValue(text) }))
          }
        >
          {issuer.cardIssuer !== 'unknown' && (
            <CardLogo issuer={issuer.cardIssuer} testID={`${id}CARD_NUMBER_LOGO`} />
          )}
        </TextField>
      </View>
      <View testID={`${id}CARD_HOLDER_NAME_CONTAINER`}>
        <TextField
          {...fieldOf('cardHolderName', 'CARD_HOLDER_NAME')}
          label="Name on Card"
          placeholder="Enter Name on card"
          autoComplete="cc-name"
          autoCapitalize="words"
          autoCorrect={false}
          onChangeText={(text) =>
            change((last) => ({ ...last, cardHolderName: getFormattedCardHolderName(text) }))
          }
        />
      </View>
      <View style={styles.row}>
        <View testID={`${id}EXPIRY_DATE_CONTAINER`} style={styles.half}>
          <TextField
            {...fieldOf('expiryDate', 'EXPIRY_DATE')}
            label="Expiry MM/YY"
            placeholder="MM/YY"
            keyboardType="number-pad"
            autoComplete="cc-exp"
            onChangeText={(text) =>
              change((last) => ({ ...last, expiryDate: getNormalizedCardExpiryValue(text, last.expiryDate) }))
            }
          />
        </View>
        <View testID={`${id}CVV_CONTAINER`} style={styles.half}>
          <TextField
            {...fieldOf('cardCvv', 'CVV')}
            label="CVV"
            placeholder="Enter CVV"
            keyboardType="number-pad"
            autoComplete="cc-csc"
            secureTextEntry
            onChangeText={(text) =>
              change((last) => ({
                ...last,
                cardCvv: getFormattedCardCvvValue(text, issuerOfNumber(last.cardNumber)),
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

const styles = createStyles(() => ({
  fields: { gap: 12 },
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  half: { flex: 1 },
}));

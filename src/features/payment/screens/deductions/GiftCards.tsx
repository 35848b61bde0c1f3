import { useState } from 'react';
import { Keyboard, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { AppliedGiftCard } from '@/features/basket/state/cartResponse';
import { getOnlyNumbersFromFieldValue } from '@/services/formValidators';
import { useIsInStore } from '@/services/navigation/useIsInStore';
import { useSubmit } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { AccordionItem } from '@/ui/views/AccordionItem';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { Button } from '@/ui/views/Button';
import { FieldButton } from '@/ui/views/FieldButton';
import { TextButton } from '@/ui/views/TextButton';
import { TextField } from '@/ui/views/TextField';
import {
  getFormattedGiftCardNumber,
  giftCardSubmission,
  removeGiftCardRequestAction,
} from '../../state/giftCards';
import { getGiftCardSection } from '../../state/selectors';
import type { DeductionSectionProps } from './PointsAndGiftCards';

const ID = 'PAYMENT_GIFTCARD';

function AppliedGiftCardRow({ id = '', cardNumber, amount }: AppliedGiftCard) {
  const dispatch = useDispatch();
  const isStoreOrder = useIsInStore();
  return (
    <View testID={`${ID}_APPLIEDGIFTCARDLIST_VIEW`} style={styles.card}>
      <View style={styles.line}>
        <View style={styles.fill}>
          <Text testID={`${ID}_APPLIEDGIFTCARDNUMBER_TEXT`} style={styles.number}>
            {getFormattedGiftCardNumber(cardNumber)}
          </Text>
          <AnnouncedText testID={`${ID}_GIFTCODEAPPLIED_TEXT`} style={styles.good}>
            Giftcode applied
          </AnnouncedText>
        </View>
        <TextButton
          label="Remove"
          onPress={() => dispatch(removeGiftCardRequestAction({ giftCardPId: id, isStoreOrder }))}
          testID={`${ID}_REMOVE_BUTTON`}
          labelTestID={`${ID}_REMOVE_TEXT`}
        />
      </View>
      <Text testID={`${ID}_APPLIEDGIFTCARD_SUBTEXT`} style={styles.text}>
        You can use Rs. {amount?.value ?? 0} from this gift card
      </Text>
    </View>
  );
}

const EMPTY_FIELDS = { cardNumber: '', pin: '' };
const FIELD_LENGTHS = { cardNumber: 16, pin: 6 };

/** Form for the number and PIN of a gift card. */
function GiftCardForm() {
  const { fetching, fetched, error, send, clearResponse } = useSubmit(giftCardSubmission);
  const isStoreOrder = useIsInStore();
  const [typedFields, setTypedFields] = useState(EMPTY_FIELDS);
  // Empties the form after the gift card has been applied.
  const isApplied = fetched && !error;
  const fields = isApplied ? EMPTY_FIELDS : typedFields;

  const changeField = (name: keyof typeof EMPTY_FIELDS, text: string) => {
    setTypedFields({ ...fields, [name]: text });
    clearResponse();
  };
  const getFieldProps = (name: keyof typeof EMPTY_FIELDS) => ({
    value: fields[name],
    // Removes the spaces that a pasted number often contains.
    onChangeText: (text: string) =>
      changeField(name, getOnlyNumbersFromFieldValue(text).slice(0, FIELD_LENGTHS[name])),
    keyboardType: 'number-pad' as const,
    returnKeyType: 'done' as const,
    autoComplete: 'off' as const,
  });
  const renderClearButton = (name: keyof typeof EMPTY_FIELDS, testIDPart: string) =>
    !!fields[name] && (
      <FieldButton
        icon="close"
        label="Clear"
        onPress={() => changeField(name, '')}
        testID={`${ID}_CLEAR${testIDPart}_BUTTON`}
        iconTestID={`${ID}_CLEAR${testIDPart}_ICON`}
      />
    );
  const apply = () => {
    // The keyboard would hide the result.
    Keyboard.dismiss();
    send({ ...typedFields, isStoreOrder });
  };
  const isComplete =
    fields.cardNumber.length === FIELD_LENGTHS.cardNumber && fields.pin.length === FIELD_LENGTHS.pin;
  return (
    <View testID={`${ID}_FORM_VIEW`} style={styles.form}>
      <TextField
        {...getFieldProps('cardNumber')}
        label="Gift card number"
        labelTestID={`${ID}_GIFTCARDNUMBER_TEXT`}
        testID={`${ID}_CARDNUMBER_FIELD`}
        placeholder="Enter your 16 digit gift card number"
      >
        {renderClearButton('cardNumber', 'CARDNUMBER')}
      </TextField>
      <View style={styles.line}>
        <View style={styles.fill}>
          <TextField
            {...getFieldProps('pin')}
            label="Pin"
            testID={`${ID}_PINNUMBER_FIELD`}
            placeholder="Enter your pin"
            secureTextEntry
            textContentType="oneTimeCode"
          >
            {renderClearButton('pin', 'PINNUMBER')}
          </TextField>
        </View>
        <Button
          label="APPLY"
          outlined
          disabled={!isComplete || fetching}
          onPress={apply}
          testID={`${ID}_APPLY_BUTTON`}
          labelTestID={`${ID}_APPLY_TEXT`}
        />
      </View>
      {!!error && (
        <AnnouncedText testID={`${ID}_ERRORMESSAGE_TEXT`} style={styles.error}>
          {error}
        </AnnouncedText>
      )}
    </View>
  );
}

/** Section that lists the applied gift cards. If more are allowed, it also contains the form for another one. */
export function GiftCards(sectionProps: DeductionSectionProps) {
  const { appliedGiftCards, showGiftCardsForm, totalGiftCardDiscount } = useSelector(getGiftCardSection);
  const count = appliedGiftCards.length;
  const savings = `${count} Gift card${count > 1 ? 's' : ''} applied. Total savings: ${totalGiftCardDiscount}`;
  return (
    <AccordionItem
      icon="gift"
      title="Have a Gift Card?"
      gain={totalGiftCardDiscount ? savings : ''}
      {...sectionProps}
      testIDs={{
        frame: `${ID}_APPLIEDGIFTCARD_VIEW`,
        button: `${ID}_ACCORDIAN_BUTTON`,
        icon: `${ID}_ICON`,
        texts: `${ID}_ACCORDIANSUMMARY_VIEW`,
        title: `${ID}_SUMMARY_TEXT`,
        gain: `${ID}_SAVINGS_TEXT`,
        sign: `${ID}_${sectionProps.isOpen ? 'MINIMIZE' : 'EXPAND'}_ICON`,
      }}
    >
      <View style={styles.content}>
        {appliedGiftCards.map((card) => (
          <AppliedGiftCardRow key={card.id} {...card} />
        ))}
        {showGiftCardsForm && <GiftCardForm />}
      </View>
    </AccordionItem>
  );
}

const styles = createStyles(({ texts }) => ({
  content: { padding: 16, gap: 16 },
  card: { gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  fill: { flex: 1 },
  number: { ...texts.strong, color: statusColors.good },
  good: { ...texts.small, color: statusColors.good },
  text: texts.body,
  form: { gap: 12 },
  error: texts.error,
}));

/** Lists the shopper's saved cards. To pay with one, they only have to enter its CVV. */
import { useEffect, useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { CompactText } from '@/ui/views/CompactText';
import { RadioIcon } from '@/ui/views/RadioIcon';
import { TextField } from '@/ui/views/TextField';
import { applySavedCardOfferAction } from '../../state/bankOffers';
import { type SavedCardRecord, updateSelectedSavedCardDetails } from '../../state/paymentDetails';
import {
  getIsBankOfferFeatureEnabledStatusSelector,
  getPaymentData,
  getSavedCardsListSelector,
} from '../../state/selectors';
import { TermsAndConditions } from '../methods/TermsAndConditions';
import { CardLogo } from './CardLogo';
import { CvvTooltip } from './CvvTooltip';
import { formatCardCvv, getNetworkByName } from './cardRules';

/**
 * The test IDs built from these prefixes contain no card ID. Each row has the same ones, so a test
 * has to tell the rows apart by position or content.
 */
const ID = 'PAYMENT_PAGE_SAVEDCARD_CARD_LIST';
const ITEM = `${ID}_ITEM`;

/**
 * Holds the CVV of the selected card while the shopper types, and passes it to the store once it
 * is complete. It is mounted only in the selected row, so each newly selected card starts with an
 * empty field.
 */
function SavedCardCvvField({ card: { id, subscriptionId, cardType } }: { card: SavedCardRecord }) {
  const dispatch = useDispatch();
  // The field needs its own copy of the text, because the store gets an empty CVV until the last
  // digit is there.
  const [cvv, setCvv] = useState('');
  // The network decides the length of the CVV: four digits for Amex, three for the others and for
  // names that match no network.
  const network = getNetworkByName(cardType);
  // Runs on each change. On a Visa card "12" is incomplete, so the store gets no CVV and no form
  // data, and the pay button is disabled. "123" fills in all three. Deleting a digit takes them
  // back, so the store does not keep a CVV that differs from the field.
  const onChangeCvv = (text: string) => {
    // Other characters are removed before the text is shortened, so "12a34" becomes "123" on a
    // Visa card. The variable's name is also the key in `formData`, so renaming it would change
    // the data in the store.
    const ccvv = formatCardCvv(text, network);
    const isComplete = ccvv.length === network.cardCvvLength;
    setCvv(ccvv);
    dispatch(
      updateSelectedSavedCardDetails({
        selectedSavedCardCVV: isComplete ? ccvv : '',
        enablePayNowButton: isComplete,
        formData: isComplete ? { formType: 'SAVED_CARD', paymentInfoId: id, subscriptionId, ccvv } : null,
      }),
    );
  };
  // There is only a cleanup here. `dispatch` stays the same between renders, so it runs when the
  // field unmounts and not after each digit, which would erase the CVV that `onChangeCvv` has just
  // stored.
  useEffect(() => {
    // Removes the CVV from the store when the shopper selects another card.
    return () => void dispatch(updateSelectedSavedCardDetails({ selectedSavedCardCVV: '', formData: null }));
  }, [dispatch]);
  return (
    <View style={styles.cvv}>
      <TextField
        label="CVV"
        value={cvv}
        onChangeText={onChangeCvv}
        keyboardType="number-pad"
        autoComplete="cc-csc"
        secureTextEntry
        autoFocus
        returnKeyType="done"
        testID={`${ITEM}_CVV_FIELD`}
        labelTestID={`${ITEM}_CVV_LABEL`}
      >
        <CvvTooltip />
      </TextField>
    </View>
  );
}

/** What the shopper needs below the selected card before they tap PAY NOW: the CVV and the terms. */
const SavedCardCvvForm = ({ card }: { card: SavedCardRecord }) => (
  <View testID={`${ITEM}_CVV_CONTAINER`} style={styles.form}>
    <SavedCardCvvField card={card} />
    <TermsAndConditions />
  </View>
);

/** Returns a text such as "10% Instant discount", or undefined if the card's bank has no offer. */
function getOfferLabel({ bankOfferInfo: offer }: SavedCardRecord) {
  // Covers a card without offer information as well as one whose offer has no key.
  if (!offer?.offerKey) return undefined;
  const { discountType, discount = 0, offerPercentage = 0 } = offer;
  // `ABSOLUTE` with a discount of 150 gives "₹150". Any other type, even a missing one, is shown
  // as a percentage, and a missing amount as 0.
  const discountText = discountType === 'ABSOLUTE' ? `₹${discount}` : `${offerPercentage}%`;
  return `${discountText} Instant discount`;
}

/**
 * One row of the list. It keeps no selection of its own: a tap dispatches the card's ID, and the
 * row opens its CVV form when the store's selected ID comes back as `isSelected`.
 */
function SavedCard({ card, isSelected }: { card: SavedCardRecord; isSelected: boolean }) {
  const dispatch = useDispatch();
  const { id, cardCategory, cardNumber, cardType } = card;
  const areOffersEnabled = useSelector(getIsBankOfferFeatureEnabledStatusSelector);
  // If the feature is off, the label is falsy and the row shows no offer, even if the card has
  // one.
  const offerLabel = areOffersEnabled && getOfferLabel(card);
  const select = () => {
    // Another tap on the selected card does nothing, so its offer is not applied again while the
    // shopper enters the CVV.
    if (!isSelected) dispatch(applySavedCardOfferAction({ userSelectedSavedCardId: id }));
  };
  return (
    <View>
      <Pressable
        testID={`${ITEM}_CONTAINER`}
        style={({ pressed }) => [styles.row, pressed && styles.pressed]}
        onPress={select}
        accessibilityRole="radio"
        aria-checked={isSelected}
      >
        <RadioIcon isSelected={isSelected} testID={`${ITEM}_RADIO_BUTTON`} />
        <CardLogo network={getNetworkByName(cardType).cardIssuer} testID={`${ITEM}_LOGO`} />
        <View style={styles.texts}>
          <View style={styles.line}>
            <Text testID={`${ITEM}_CATEGORY`} style={styles.category}>
              {cardCategory}
            </Text>
            <Text testID={`${ITEM}_SECURE`} style={styles.small}>
              SECURED
            </Text>
          </View>
          <CompactText testID={`${ITEM}_CARDNUMBER`} style={styles.number}>
            {cardNumber}
          </CompactText>
          {offerLabel && (
            <Text testID={`${ITEM}_OFFER`} style={styles.offer}>
              {offerLabel}
            </Text>
          )}
        </View>
      </Pressable>
      {isSelected && <SavedCardCvvForm card={card} />}
    </View>
  );
}

/**
 * Compares each card with the selected ID from the store. If no ID matches, no row is selected and
 * no CVV form appears. The card's ID is the React key, so a CVV being typed stays with its card if
 * the order changes.
 */
export function SavedCardList() {
  const cards = useSelector(getSavedCardsListSelector);
  const { selectedSavedCardID } = useSelector(getPaymentData);
  return (
    <View testID={`${ID}_CONTAINER`} accessibilityRole="radiogroup" accessibilityLabel="Saved cards">
      {cards.map((card, index) => (
        <View key={card.id} style={index > 0 && styles.next}>
          <SavedCard card={card} isSelected={card.id === selectedSavedCardID} />
        </View>
      ))}
    </View>
  );
}

/**
 * `next` draws a divider above each row but the first. In `offer`, the color must come after the
 * spread of `texts.small`, or a color from there would replace it.
 */
const styles = createStyles(({ palette, texts }) => ({
  next: { borderTopWidth: 1, borderColor: palette.divider },
  row: { minHeight: 64, flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 12 },
  pressed: { opacity: 0.6 },
  texts: { flex: 1, gap: 2 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  category: { ...texts.strong, flexGrow: 1 },
  small: texts.small,
  number: { ...texts.body, textTransform: 'uppercase' },
  offer: {
    ...texts.small,
    alignSelf: 'flex-start',
    marginTop: 4,
    paddingHorizontal: 8,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: 4,
    borderColor: statusColors.good,
    color: statusColors.good,
  },
  form: { gap: 12, paddingBottom: 16 },
  cvv: { width: 160 },
}));

/** Names under which the web shop uses this code. */
export { SavedCardCvvForm as SavedCardPlaceOrderForm };

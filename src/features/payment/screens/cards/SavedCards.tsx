/** The cards that the shopper has paid with before. Of the one they choose, only the CVV is missing. */
import { useEffect, useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { CompactText } from '@/ui/views/CompactText';
import { RadioMark } from '@/ui/views/RadioMark';
import { TextField } from '@/ui/views/TextField';
import { applyBankOfferForSavedCardAction } from '../../state/bankOffers';
import { type SavedCardRecord, updateSelectedSavedCardDetails } from '../../state/paymentDetails';
import {
  getIsBankOfferFeatureEnabledStatusSelector,
  getPaymentDataReduxState,
  getSavedCardsListSelector,
} from '../../state/selectors';
import { TermsAndConditions } from '../methods/TermsAndConditions';
import { CardLogo } from './CardLogo';
import { CvvTooltip } from './CvvTooltip';
import { getFormattedCardCvvValue, issuerOfNetwork } from './cardRules';

/**
 * Both prefixes are shared by all rows, so the test IDs below repeat for each card.
 */
const ID = 'PAYMENT_PAGE_SAVEDCARD_CARD_LIST';
const ITEM = `${ID}_ITEM`;

/**
 * Asks for the CVV of the chosen card and shows the terms below it. The digits live in local
 * state, and the store receives them only when the CVV has its full length. Choosing another card
 * unmounts this form, which discards the digits.
 */
function SavedCardPlaceOrderForm({ card: { id, subscriptionId, cardType } }: { card: SavedCardRecord }) {
  const dispatch = useDispatch();
  const [cvv, setCvv] = useState('');
  // Taken from the network name that is saved with the card. It sets how many digits the CVV must
  // have.
  const issuer = issuerOfNetwork(cardType);
  // Cleans the text, shows the result, and then updates the store. With a length of 3, "12" sends
  // an empty CVV, a disabled pay button and `null` as form data, while "1234" is cut to "123" and
  // sends the complete data.
  const onChangeCvv = (text: string) => {
    const ccvv = getFormattedCardCvvValue(text, issuer);
    // Checked on the shortened text, so extra digits cannot make a CVV incomplete; only missing
    // ones can.
    const isWhole = ccvv.length === issuer.cardCvvLength;
    setCvv(ccvv);
    dispatch(
      updateSelectedSavedCardDetails({
        selectedSavedCardCVV: isWhole ? ccvv : '',
        enablePayNowButton: isWhole,
        formData: isWhole ? { formType: 'SAVED_CARD', paymentInfoId: id, subscriptionId, ccvv } : null,
      }),
    );
  };
  // The outer function does nothing but return the cleanup, which takes the CVV and the form data
  // out of the store when the form unmounts. Without the dependency list it would also run after
  // each render and wipe the CVV while the form is still open.
  useEffect(
    () => () => void dispatch(updateSelectedSavedCardDetails({ selectedSavedCardCVV: '', formData: null })),
    [dispatch],
  );
  return (
    <View testID={`${ITEM}_CVV_CONTAINER`} style={styles.form}>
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
      <TermsAndConditions />
    </View>
  );
}

/**
 * Builds the text of the offer, or returns `undefined` for a card without an offer key so that the
 * row leaves it out.
 */
function offerOf({ bankOfferInfo: offer }: SavedCardRecord) {
  if (!offer?.offerKey) return undefined;
  // The defaults replace only `undefined`, so that this word cannot show up in the text.
  const { discountType, discount = 0, offerPercentage = 0 } = offer;
  // A `discountType` of `ABSOLUTE` with a `discount` of 75 gives "₹75 Instant discount". All other
  // types use the percentage: 5 gives "5% Instant discount".
  return `${discountType === 'ABSOLUTE' ? `₹${discount}` : `${offerPercentage}%`} Instant discount`;
}

/**
 * Shows a card and, if it is chosen, its CVV form. The choice is made in the store: `onPress`
 * dispatches the card's ID, and `isChosen` follows from the result. `isChosen ||` stops there for
 * a card that is already chosen, so its offer is not applied twice.
 */
function SavedCard({ card, isChosen }: { card: SavedCardRecord; isChosen: boolean }) {
  const dispatch = useDispatch();
  const { id, cardCategory, cardNumber, cardType } = card;
  // The hook must stay to the left of `&&`. On the right, it would be skipped for cards without an
  // offer, and React needs the same hooks in the same order on each render.
  const offer = useSelector(getIsBankOfferFeatureEnabledStatusSelector) && offerOf(card);
  return (
    <View>
      <Pressable
        testID={`${ITEM}_CONTAINER`}
        style={({ pressed }) => [styles.row, pressed && styles.pressed]}
        onPress={() =>
          isChosen || dispatch(applyBankOfferForSavedCardAction({ userSelectedSavedCardId: id }))
        }
        accessibilityRole="radio"
        aria-checked={isChosen}
      >
        <RadioMark isSelected={isChosen} testID={`${ITEM}_RADIO_BUTTON`} />
        <CardLogo issuer={issuerOfNetwork(cardType).cardIssuer} testID={`${ITEM}_LOGO`} />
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
          {offer && (
            <Text testID={`${ITEM}_OFFER`} style={styles.offer}>
              {offer}
            </Text>
          )}
        </View>
      </Pressable>
      {isChosen && <SavedCardPlaceOrderForm card={card} />}
    </View>
  );
}

/**
 * Draws one row per card, in the order that the selector returns. An empty list leaves just the
 * empty container.
 */
export function SavedCards() {
  const cards = useSelector(getSavedCardsListSelector);
  // As long as this matches none of the cards, every radio button is off and no CVV is asked for.
  const { selectedSavedCardID } = useSelector(getPaymentDataReduxState);
  return (
    <View testID={`${ID}_CONTAINER`} accessibilityRole="radiogroup" accessibilityLabel="Saved cards">
      {cards.map((card, at) => (
        <View key={card.id} style={at > 0 && styles.next}>
          <SavedCard card={card} isChosen={card.id === selectedSavedCardID} />
        </View>
      ))}
    </View>
  );
}

/**
 * `texts` takes the width that the radio button and the logo leave free, so long card names wrap
 * inside the row. `flexGrow` on `category` pushes the "SECURED" text to the far end of its line.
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

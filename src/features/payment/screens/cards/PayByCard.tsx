/*
 * Renders the card part of the payment page from the payment data in the store. `PayByCard`
 * chooses between a form for a first card and the section with saved cards, and shows neither
 * until the store has a form type. Whether the form for a new card is open is also kept in the
 * store. The buttons only dispatch actions, and the heading, the button and the form then follow
 * from the value that the selector returns.
 */
import { Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { CheckoutEventType, getPaymentEventData } from '@/services/reports/checkoutEventData';
import { reportCheckoutEvent } from '@/services/reports/shoppingEvents';
import { createStyles } from '@/ui/theme';
import { IconButton } from '@/ui/views/IconButton';
import { TextButton } from '@/ui/views/TextButton';
import { changeCardFormAction } from '../../state/bankOffers';
import { getPaymentData } from '../../state/selectors';
import { CardForm } from './CardForm';
import { SavedCardList } from './SavedCardList';

/**
 * Prefix of the test IDs in the section with saved cards. The section for a first card spells out
 * its own IDs.
 */
const ID = 'PAYMENT_PAGE_SAVEDCARD';
const ADD_CARD_LABEL = 'Add a new card';

/** Form for the first card of a shopper who has no saved cards. */
const AddFirstCardSection = () => (
  <View testID="PAYMENT_PAGE_FRESHCARD_SECTION_CONTAINER" style={styles.section}>
    <Text
      testID="PAYMENT_PAGE_FRESHCARD_SECTION_HEADER_TITLE"
      style={styles.title}
      accessibilityRole="header"
    >
      {ADD_CARD_LABEL}
    </Text>
    <CardForm formType="FRESH_CARD" />
  </View>
);

/** Lists the shopper's saved cards, and lets them open a form for a new card. */
function SavedCardsSection() {
  const dispatch = useDispatch();
  // The default applies only to `undefined`: the form stays closed as long as the store has no
  // value for it.
  const { showNewCardForm = false } = useSelector(getPaymentData);
  const openForm = () => {
    dispatch(changeCardFormAction({ viewType: 'OPEN_NEW_CARD_FORM' }));
    const { ADD_NEW_CARD: eventType } = CheckoutEventType;
    // The report is not awaited, so the form does not depend on when it finishes. `void` marks the
    // promise as ignored.
    void reportCheckoutEvent(getPaymentEventData({ eventType }));
  };
  // Closing sends no report, unlike opening. The list of saved cards stays mounted in both cases,
  // because it is outside the condition for the form.
  const closeForm = () => dispatch(changeCardFormAction({ viewType: 'CLOSE_NEW_CARD_FORM' }));
  return (
    <View testID={`${ID}_SECTION_CONTAINER`}>
      <View testID={`${ID}_SECTION_HEADER`} style={styles.header}>
        <Text
          testID={`${ID}_SECTION_HEADER_TITLE`}
          style={[styles.title, styles.name]}
          accessibilityRole="header"
        >
          {showNewCardForm ? ADD_CARD_LABEL : 'Select a card'}
        </Text>
        {showNewCardForm ? (
          <View style={styles.close}>
            <IconButton
              icon="close"
              label="Close new card form"
              onPress={closeForm}
              testID={`${ID}_NEW_CARD_FORM_HEADER_CLOSE_BUTTON`}
            />
          </View>
        ) : (
          <TextButton
            label={ADD_CARD_LABEL}
            onPress={openForm}
            testID={`${ID}_ADD_NEW_CARD_BUTTON`}
            labelTestID={`${ID}_ADD_NEW_CARD_TEXT`}
          />
        )}
      </View>
      {showNewCardForm && (
        <View style={styles.form}>
          <CardForm formType="NEW_CARD" />
        </View>
      )}
      <SavedCardList />
    </View>
  );
}

export function PayByCard() {
  const { selectedCardFormType } = useSelector(getPaymentData);
  if (!selectedCardFormType) return null;
  // Every form type other than `FRESH_CARD` leads to the saved cards, so a further type needs its
  // own branch here if it must look different.
  return selectedCardFormType === 'FRESH_CARD' ? <AddFirstCardSection /> : <SavedCardsSection />;
}

/**
 * The components above can use `styles` because they read it only when they render, after the
 * module has loaded. The negative margins of `close` make the icon button take up 24 less height
 * and 8 less width in the header.
 */
const styles = createStyles(({ palette, texts }) => ({
  section: { gap: 12 },
  /** The header's buttons overlap the first card. Without this `zIndex`, taps there would select the card. */
  header: { zIndex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  close: { marginVertical: -12, marginRight: -8 },
  title: texts.strong,
  name: { flexGrow: 1 },
  form: { paddingTop: 12, paddingBottom: 16, borderBottomWidth: 1, borderColor: palette.divider },
}));

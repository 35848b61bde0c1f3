/** Section with a row of offer cards, and the sheet that a card opens. */
import { useIsFocused } from '@react-navigation/native';
import { type ComponentType, useEffect, useState } from 'react';
import { Text, useWindowDimensions, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { getBankOffers } from '@/features/payment/state/bankOffers';
import { getUserInfo } from '@/services/session/user';
import { createStyles, theme } from '@/ui/theme';
import { CardStrip } from '@/ui/views/CardStrip';
import { Icon } from '@/ui/views/Icon';
import { TextButton } from '@/ui/views/TextButton';
import type { combineBankOffersAndPromotions, OfferEntry } from '../../state/offerList';
import { getPricePromotionResponse, setPreviousOfferOwner } from '../../state/offers';
import { useProductId } from '../useProductId';
import { OfferSheet } from './OfferSheet';

/** Endings of a card's test ids. They depend on the offer if the section has only one card. */
const CARD_TEST_IDS = {
  oneOfSeveral: {
    card: 'container',
    title: 'scroll_cardTitleText',
    text: 'scroll_cardDescriptionText',
    plus: 'scroll_plus_button',
    countdown: 'multiple_offer_card_container_countdown_timer',
  },
  promotion: {
    card: 'single_promotion_card_container',
    title: 'single_promotion_card_title',
    text: 'single_promotion_card_description',
    plus: 'single_promotion_plus_button',
    countdown: 'cards_countdown_timer',
  },
  bankOffer: {
    card: 'single_bankoffer_card_container',
    title: 'single_bankoffer_cardTitleText',
    text: 'single_bankoffer_cardDescriptionText',
    plus: 'single_bankoffer_plus_button',
    countdown: '',
  },
};

export interface OfferCardProps {
  offer: OfferEntry;
  /** Type of the only offer in the section. Undefined if there are several offers. */
  onlyOfferType?: 'promotion' | 'bankOffer';
  testIDs: (typeof CARD_TEST_IDS)['oneOfSeveral'];
  onPress: () => void;
}

/** What is different in the two sections with offers, `BankOfferSection` and `OffersAndDiscounts`. */
export interface OfferSection {
  /** Beginning of the test ids. */
  id: string;
  getOffers: typeof combineBankOffersAndPromotions;
  Card: ComponentType<OfferCardProps>;
  /** Whether the cards on product pages have arrow buttons, and the number of the current card between them. */
  hasArrowButtons?: boolean;
  viewAllLabel: string;
  /** Label of the link to the products that an offer is for. */
  productsLinkLabel: string;
  /** Ending of the label's test id. */
  productsLinkTestID: string;
  /** Title above the full text of each promotion. If it is missing, the promotion's own title is shown. */
  promotionTitle?: string;
  /** Whether the sheet shows the timer's form for sheets, "Ends in 1h 2m 3s", instead of a longer text. */
  hasSheetTimer?: boolean;
  /** Test ids of the panel with the full text of an offer. The test ids of its link begin with `productsLink`. */
  testIDs: {
    panel: string;
    header?: string;
    back: string;
    title: string;
    text: string;
    productsLink: string;
  };
  reportClick?: (eventAction: string, eventLabel?: string) => void;
}

/**
 * Stores which product and which shopper the last shown offers belong to. The app itself doesn't read this. It is only
 * stored because the app and the web shop share their state.
 */
function useRememberOfferOwner(pid: string) {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  const { customerPK = '' } = useSelector(getUserInfo);
  const { previousPid, previousCustomerPk } = useSelector(getPricePromotionResponse);
  const isStored = pid === previousPid && customerPK === previousCustomerPk;
  useEffect(() => {
    if (!isFocused || !pid || isStored) return;
    const owner = { previousPid: pid, previousCustomerPk: customerPK };
    dispatch(setPreviousOfferOwner(owner));
  }, [dispatch, isFocused, pid, customerPK, isStored]);
}

/** Returns the type of the offer in a section with a single offer. */
const getOnlyOfferType = (bankOffers: readonly unknown[]) =>
  bankOffers.length > 0 ? 'bankOffer' : 'promotion';

const MARGIN = 16;
const CARD_WIDTH = 300;
/** At least this width of the next card is visible, so that the shopper sees that there are more cards. */
const MIN_NEXT_CARD_WIDTH = 24;

export function Offers({ section }: { section: OfferSection }) {
  const { width } = useWindowDimensions();
  const isFocused = useIsFocused();
  const pid = useProductId();
  const { data: product } = useSelector(getPricePromotionResponse);
  const bankOffers = useSelector(getBankOffers);
  /** The open sheet. It shows the `singleOffer`, or all offers if there is none. */
  const [sheet, setSheet] = useState<{ singleOffer?: OfferEntry }>();
  useRememberOfferOwner(pid);
  useEffect(() => {
    if (!isFocused) setSheet(undefined);
  }, [isFocused]);

  const { id, getOffers, Card, hasArrowButtons, viewAllLabel, reportClick } = section;
  // On pages without a product, the store still holds the last viewed product. Its promotions must not be shown there.
  const offers = getOffers(pid ? product : {}, bankOffers);
  const heading = pid ? 'Offers & Discounts' : 'Bank Offers';
  const hasSingleCard = offers.length === 1;
  const onlyOfferType = hasSingleCard ? getOnlyOfferType(bankOffers) : undefined;
  const cards = offers.map((offer, index) => (
    <Card
      key={index}
      offer={offer}
      onlyOfferType={onlyOfferType}
      testIDs={CARD_TEST_IDS[onlyOfferType ?? 'oneOfSeveral']}
      onPress={() => {
        setSheet({ singleOffer: offer });
        reportClick?.('Single card click', offer.title ?? '');
      }}
    />
  ));
  return (
    <View testID={`${id}_main_container`} style={styles.section}>
      <View testID={`${id}_main_header_section`} style={styles.header}>
        <Icon name="gift" color={theme.palette.text.primary} />
        <Text accessibilityRole="header" style={styles.heading} numberOfLines={1}>
          {heading}
        </Text>
        {!hasSingleCard && (
          <TextButton
            label={viewAllLabel}
            testID={`${id}_main_header_ViewAll_button`}
            labelTestID={`${id}_main_header_ViewAll_buttonText`}
            onPress={() => {
              setSheet({});
              reportClick?.('View all clicked');
            }}
          />
        )}
      </View>
      <View testID={`${id}_cards_container`}>
        {hasSingleCard ? (
          <View style={styles.single}>{cards}</View>
        ) : (
          <View testID={`${id}_multiple_offer_card_container`}>
            <CardStrip
              testID={`${id}_scroll_card`}
              cardWidth={Math.min(CARD_WIDTH, width - 2 * MARGIN - MIN_NEXT_CARD_WIDTH)}
              paging={
                hasArrowButtons && pid
                  ? {
                      name: 'offer',
                      previousTestID: `${id}_prev_arrow_button`,
                      nextTestID: `${id}_next_arrow_button`,
                    }
                  : undefined
              }
            >
              {cards}
            </CardStrip>
          </View>
        )}
      </View>
      {sheet && (
        <OfferSheet
          section={section}
          heading={heading}
          offers={offers}
          {...sheet}
          onClose={() => setSheet(undefined)}
        />
      )}
    </View>
  );
}

const styles = createStyles(({ texts }) => ({
  section: { marginBottom: 8 },
  header: {
    minHeight: 44,
    marginBottom: 4,
    paddingHorizontal: MARGIN,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  heading: { flex: 1, ...texts.title },
  single: { paddingHorizontal: MARGIN },
}));

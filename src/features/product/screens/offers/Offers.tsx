/** Section with a row of offer cards, and the sheet that a card opens. */
import { useIsFocused } from '@react-navigation/native';
import { type ComponentType, useEffect, useState } from 'react';
import { Text, useWindowDimensions, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { getFetchBinBasedOfferData } from '@/features/payment/state/bankOffers';
import { getUserInfo } from '@/services/session/user';
import { createStyles, theme } from '@/ui/theme';
import { CardStrip } from '@/ui/views/CardStrip';
import { Icon } from '@/ui/views/Icon';
import { TextLink } from '@/ui/views/TextLink';
import type { combineBankOffersAndPromotions, OfferEntry } from '../../state/offerList';
import { getPricePromotion, setPreviousPidAndUserForPricePromotionOfferData } from '../../state/offers';
import { useProductId } from '../useProductId';
import { OfferSheet } from './OfferSheet';

/** Last parts of a card's test ids. They are different if there is only one card, with a promotion or a bank offer. */
const CARD_TEST_IDS = {
  several: {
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
  /** "several" if there are several cards. Otherwise, the kind of offer on the only card. */
  layout: keyof typeof CARD_TEST_IDS;
  testIDs: (typeof CARD_TEST_IDS)['several'];
  onPress: () => void;
}

/**
 * Texts, card component and test ids of one of the two sections, `BankOfferSection` or `OfferAndDiscountsContainer`.
 */
export interface OfferSection {
  /** Prefix of the test ids. */
  id: string;
  getOffers: typeof combineBankOffersAndPromotions;
  Card: ComponentType<OfferCardProps>;
  /** Whether product pages show the number of the current card and arrow buttons below the cards. */
  isPaged?: boolean;
  viewAll: string;
  /** Label of the link to the products that an offer applies to. */
  browse: string;
  /** Last part of the test id of the `browse` label. */
  browseTestID: string;
  /** Title above the full text of every promotion. Without it, the promotion's own title is shown. */
  promotionTitle?: string;
  /** Whether the sheet uses the compact style of the countdown. */
  isModal?: boolean;
  /** Test ids of an offer's full view. `browse` is the prefix for the link to its products. */
  testIDs: { panel: string; header?: string; back: string; title: string; text: string; browse: string };
  report?: (eventAction: string, eventLabel?: string) => void;
}

/** Stores which product's offers were shown last, and to which shopper. Nothing else in the app reads these values. */
function useStoreLastOfferView(pid: string) {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  const { customerPK = '' } = useSelector(getUserInfo);
  const { previousPid, previousCustomerPk } = useSelector(getPricePromotion);
  const isStored = pid === previousPid && customerPK === previousCustomerPk;
  useEffect(() => {
    if (!isFocused || !pid || isStored) return;
    const shown = { previousPid: pid, previousCustomerPk: customerPK };
    dispatch(setPreviousPidAndUserForPricePromotionOfferData(shown));
  }, [dispatch, isFocused, pid, customerPK, isStored]);
}

const MARGIN = 16;
const CARD_WIDTH = 300;
/** Width of the next card's part that always stays visible, to show that the row can be scrolled. */
const MIN_NEXT_CARD_WIDTH = 24;

export function Offers({ section }: { section: OfferSection }) {
  const { width } = useWindowDimensions();
  const isFocused = useIsFocused();
  const pid = useProductId();
  const { data: product } = useSelector(getPricePromotion);
  const bankOffers = useSelector(getFetchBinBasedOfferData);
  /** The open sheet. Without a `singleOffer`, it shows all offers. */
  const [sheet, setSheet] = useState<{ singleOffer?: OfferEntry }>();
  useStoreLastOfferView(pid);
  useEffect(() => {
    if (!isFocused) setSheet(undefined);
  }, [isFocused]);

  const { id, getOffers, Card, isPaged, viewAll, report } = section;
  // On other pages, the store still holds the last viewed product, whose promotions don't belong there.
  const offers = getOffers(pid ? product : {}, bankOffers);
  const heading = pid ? 'Offers & Discounts' : 'Bank Offers';
  const isRow = offers.length !== 1;
  const singleCardLayout = bankOffers.length ? 'bankOffer' : 'promotion';
  const layout = isRow ? 'several' : singleCardLayout;
  const cards = offers.map((offer, index) => (
    <Card
      key={index}
      offer={offer}
      layout={layout}
      testIDs={CARD_TEST_IDS[layout]}
      onPress={() => {
        setSheet({ singleOffer: offer });
        report?.('Single card click', offer.title ?? '');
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
        {isRow && (
          <TextLink
            label={viewAll}
            testID={`${id}_main_header_ViewAll_button`}
            labelTestID={`${id}_main_header_ViewAll_buttonText`}
            onPress={() => {
              setSheet({});
              report?.('View all clicked');
            }}
          />
        )}
      </View>
      <View testID={`${id}_cards_container`}>
        {isRow ? (
          <View testID={`${id}_multiple_offer_card_container`}>
            <CardStrip
              testID={`${id}_scroll_card`}
              cardWidth={Math.min(CARD_WIDTH, width - 2 * MARGIN - MIN_NEXT_CARD_WIDTH)}
              paging={
                isPaged && pid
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
        ) : (
          <View style={styles.single}>{cards}</View>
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

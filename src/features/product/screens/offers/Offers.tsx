/** A section of offers: cards side by side, and the sheet that they open. */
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
import { useProductId } from '../productId';
import { OfferSheet } from './OfferSheet';

/** Ends of the test ids of a card: among others, or alone. */
const CARD_IDS = {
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

export interface CardProps {
  offer: OfferEntry;
  /** Among others, or alone. */
  place: keyof typeof CARD_IDS;
  ids: (typeof CARD_IDS)['several'];
  onPress: () => void;
}

/** The two sections show offers in the same ways, but in other words and on other cards. */
export interface OfferSection {
  /** Begins the test ids. */
  id: string;
  offersOf: typeof combineBankOffersAndPromotions;
  Card: ComponentType<CardProps>;
  /** Below a product's cards stands which one is in front, with the ways to its neighbours. */
  isPaged?: boolean;
  viewAll: string;
  /** Leads to the products that an offer counts for. */
  browse: string;
  /** End of the test id of its words. */
  browseTestID: string;
  /** Stands above every promotion in full; without it, the promotion's own title does. */
  promotionTitle?: string;
  /** How the sheet counts down. */
  isModal?: boolean;
  /** Test ids of an offer in full; `browse` begins those of the way to its products. */
  ids: { panel: string; header?: string; back: string; title: string; text: string; browse: string };
  report?: (eventAction: string, eventLabel?: string) => void;
}

/** Notes whose offers were seen last. */
function useShownOffers(pid: string) {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  const { customerPK = '' } = useSelector(getUserInfo);
  const { previousPid, previousCustomerPk } = useSelector(getPricePromotion);
  const isNoted = pid === previousPid && customerPK === previousCustomerPk;
  useEffect(() => {
    if (!isFocused || !pid || isNoted) return;
    const shown = { previousPid: pid, previousCustomerPk: customerPK };
    dispatch(setPreviousPidAndUserForPricePromotionOfferData(shown));
  }, [dispatch, isFocused, pid, customerPK, isNoted]);
}

const MARGIN = 16;
const CARD_WIDTH = 300;
/** So much of the next card shows at least that the row goes on. */
const NEXT = 24;

export function Offers({ section }: { section: OfferSection }) {
  const { width } = useWindowDimensions();
  const isFocused = useIsFocused();
  const pid = useProductId();
  const { data: product } = useSelector(getPricePromotion);
  const bankOffers = useSelector(getFetchBinBasedOfferData);
  const [sheet, setSheet] = useState<{ only?: OfferEntry }>();
  useShownOffers(pid);
  useEffect(() => {
    if (!isFocused) setSheet(undefined);
  }, [isFocused]);

  const { id, offersOf, Card, isPaged, viewAll, report } = section;
  // On other pages it is the product that was seen last.
  const offers = offersOf(pid ? product : {}, bankOffers);
  const heading = pid ? 'Offers & Discounts' : 'Bank Offers';
  const isRow = offers.length !== 1;
  const place = isRow ? 'several' : bankOffers.length ? 'bankOffer' : 'promotion';
  const cards = offers.map((offer, at) => (
    <Card
      key={at}
      offer={offer}
      place={place}
      ids={CARD_IDS[place]}
      onPress={() => {
        setSheet({ only: offer });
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
              cardWidth={Math.min(CARD_WIDTH, width - 2 * MARGIN - NEXT)}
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

/** Sheet with the list of all offers in a section, or with the full text of one offer. */
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { CountdownTimer } from '@/features/content/screens/CountdownTimer';
import { areCountdownsEnabled } from '@/features/content/screens/OfferCard';
import { closeOnBackOrEscape } from '@/platform/back';
import { addPathPrefix, getPromotionPath } from '@/services/navigation/links';
import { navigate } from '@/services/navigation/navigation';
import { HOME_PATH } from '@/services/navigation/routes';
import { createStyles } from '@/ui/theme';
import { Sheet, SheetHeader } from '@/ui/views/BottomSheet';
import { IconButton } from '@/ui/views/IconButton';
import { getHiddenProps, Overlay } from '@/ui/views/Overlay';
import { TextButton } from '@/ui/views/TextButton';
import type { OfferEntry } from '../../state/offerList';
import type { OfferSection } from './Offers';
import { BestPriceTag } from './OfferTag';

interface OfferProps {
  section: OfferSection;
  offer: OfferEntry;
  onClose: () => void;
}

const getOfferTitle = ({ bestPriceMessage, title }: OfferEntry) => bestPriceMessage || title;

const Countdown = ({ section, offer: { endDate } }: OfferProps) =>
  areCountdownsEnabled &&
  !!endDate && (
    <View testID={`${section.id}_viewAll_offer_list_countdown_timer`}>
      <CountdownTimer endDate={endDate} isModal={section.hasSheetTimer} />
    </View>
  );

function OfferProductsLink({ section, offer, onClose, testIDPrefix }: OfferProps & { testIDPrefix: string }) {
  if (offer.isBankOffer) return null;
  const { browseUrl, title = '' } = offer;
  const openProducts = () => {
    onClose();
    section.reportClick?.('View eligible clicked', title);
    navigate(addPathPrefix(browseUrl || getPromotionPath(title), HOME_PATH));
  };
  return (
    <TextButton
      label={section.productsLinkLabel}
      onPress={openProducts}
      testID={`${testIDPrefix}_browsePromo_url`}
      labelTestID={`${testIDPrefix}_${section.productsLinkTestID}`}
    />
  );
}

function OfferListItem(props: OfferProps & { onShowDetails: () => void }) {
  const { section, offer, onShowDetails } = props;
  const [visibleHeight, setVisibleHeight] = useState(0);
  const [fullHeight, setFullHeight] = useState(0);
  const isTextCutOff = visibleHeight > 0 && fullHeight > visibleHeight + 1;
  const id = `${section.id}_viewAll_offer_list`;
  return (
    <View style={[styles.offer, styles.listed]}>
      {offer.isBestPrice && <BestPriceTag />}
      <Text testID={`${id}_title`} style={styles.headline}>
        {getOfferTitle(offer)}
      </Text>
      <View style={styles.excerpt}>
        <Text
          testID={`${id}_description`}
          style={styles.text}
          numberOfLines={2}
          onLayout={({ nativeEvent }) => setVisibleHeight(nativeEvent.layout.height)}
        >
          {offer.description}
        </Text>
        {/* Invisible copy of the full text. Its height shows whether the visible text is cut off. */}
        <Text
          style={[styles.text, styles.hidden]}
          {...getHiddenProps(true)}
          onLayout={({ nativeEvent }) => setFullHeight(nativeEvent.layout.height)}
        >
          {offer.description}
        </Text>
      </View>
      <Countdown {...props} />
      <View style={styles.links}>
        <OfferProductsLink {...props} testIDPrefix={id} />
        {isTextCutOff && (
          <TextButton
            label="More Details"
            onPress={onShowDetails}
            testID={`${section.id}_viewAll_more_button`}
          />
        )}
      </View>
    </View>
  );
}

interface PanelProps {
  title?: string;
  isBestPrice?: boolean;
  onBack: () => void;
  children: ReactNode;
  testIDs: Pick<OfferSection['testIDs'], 'panel' | 'header' | 'back' | 'title'>;
}

const OfferPanel = ({ title, isBestPrice, onBack, children, testIDs }: PanelProps) => (
  <View testID={testIDs.panel} style={styles.panel}>
    <SheetHeader
      heading={title}
      headerTestID={testIDs.header}
      headingTestID={testIDs.title}
      backButton={<IconButton icon="back" label="Back" onPress={onBack} testID={testIDs.back} />}
      badge={isBestPrice && <BestPriceTag testID="offersAndDiscountsListSection_fullDetails_bestPriceTag" />}
    />
    <ScrollView style={styles.scrollView}>{children}</ScrollView>
  </View>
);

function FullDetailsPanel({ onBack, ...props }: OfferProps & { onBack: () => void }) {
  const { section, offer } = props;
  const { testIDs, promotionTitle } = section;
  return (
    <OfferPanel
      title={(!offer.isBankOffer && promotionTitle) || getOfferTitle(offer)}
      isBestPrice={offer.isBestPrice}
      onBack={onBack}
      testIDs={testIDs}
    >
      <View style={styles.offer}>
        <Text testID={testIDs.text} style={styles.text}>
          {offer.description}
        </Text>
        <Countdown {...props} />
        <View style={styles.links}>
          <OfferProductsLink {...props} testIDPrefix={testIDs.productsLink} />
        </View>
      </View>
    </OfferPanel>
  );
}

/** Shows the full text of one offer on top of the list, so that the list keeps its scroll position. */
function OfferDetailsOverlay(props: OfferProps & { onBack: () => void }) {
  const goBackToList = useEffectEvent(props.onBack);
  useEffect(() => closeOnBackOrEscape(() => goBackToList()), []);
  return (
    <View style={styles.overlay}>
      <FullDetailsPanel {...props} />
    </View>
  );
}

interface Props {
  section: OfferSection;
  heading: string;
  offers: readonly OfferEntry[];
  /** If given, the sheet shows only this offer instead of the list. */
  singleOffer?: OfferEntry;
  onClose: () => void;
}

export function OfferSheet({ section, heading, offers, singleOffer, onClose }: Props) {
  /** Offer whose full text is shown on top of the list. */
  const [detailedOffer, setDetailedOffer] = useState<OfferEntry>();
  const { id } = section;
  const commonProps = { section, onClose };
  return (
    <Overlay
      label={heading}
      onClose={onClose}
      testID={`${id}_bottomsheet_offerDescription_container`}
      outsideTestID={`${id}_modal_backdrop`}
    >
      <Sheet style={styles.sheet} onClose={onClose} pullerTestID="viewall_offer_modal_puller">
        {singleOffer ? (
          <FullDetailsPanel {...commonProps} offer={singleOffer} onBack={onClose} />
        ) : (
          <View style={styles.panel}>
            <View style={styles.panel} {...getHiddenProps(!!detailedOffer)}>
              <OfferPanel
                title={heading}
                onBack={onClose}
                testIDs={{
                  panel: `${id}_viewAll_content_container`,
                  back: `${id}_viewAll_leftArrow_button`,
                  title: `${id}_viewAll_content_heading`,
                }}
              >
                <View testID={`${id}_viewAll_offer_list`}>
                  {offers.map((offer, index) => (
                    <OfferListItem
                      key={index}
                      {...commonProps}
                      offer={offer}
                      onShowDetails={() => setDetailedOffer(offer)}
                    />
                  ))}
                </View>
              </OfferPanel>
            </View>
            {detailedOffer && (
              <OfferDetailsOverlay
                {...commonProps}
                offer={detailedOffer}
                onBack={() => setDetailedOffer(undefined)}
              />
            )}
          </View>
        )}
      </Sheet>
    </Overlay>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  sheet: { minHeight: 260, maxHeight: '70%' },
  panel: { flexShrink: 1 },
  overlay: { ...StyleSheet.absoluteFill, backgroundColor: palette.background.white },
  scrollView: { borderTopWidth: 1, borderTopColor: palette.divider },
  offer: { marginHorizontal: 16, paddingVertical: 16, gap: 8, alignItems: 'flex-start' },
  listed: { borderBottomWidth: 1, borderBottomColor: palette.divider },
  headline: texts.title,
  excerpt: { alignSelf: 'stretch', overflow: 'hidden' },
  text: texts.body,
  hidden: { position: 'absolute', left: 0, right: 0, opacity: 0 },
  links: { flexDirection: 'row', flexWrap: 'wrap', gap: 24 },
}));

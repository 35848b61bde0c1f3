/** All offers of a section, and each of them in full. */
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { CountdownTimer } from '@/features/content/screens/CountdownTimer';
import { isTimed } from '@/features/content/screens/OfferCard';
import { onDismiss } from '@/platform/back';
import { formEncodedUrl, promotionPath } from '@/services/navigation/links';
import { navigate } from '@/services/navigation/navigation';
import { HOME_PATH } from '@/services/navigation/routes';
import { createStyles } from '@/ui/theme';
import { Sheet, SheetHead } from '@/ui/views/BottomSheet';
import { IconButton } from '@/ui/views/IconButton';
import { getHiddenProps, Overlay } from '@/ui/views/Overlay';
import { TextLink } from '@/ui/views/TextLink';
import type { OfferEntry } from '../../state/offerList';
import type { OfferSection } from './Offers';
import { BestPriceTag } from './OfferTag';

interface OfferProps {
  section: OfferSection;
  offer: OfferEntry;
  onClose: () => void;
}

const headlineOf = ({ bestPriceMessage, title }: OfferEntry) => bestPriceMessage || title;

const Countdown = ({ section, offer: { endDate } }: OfferProps) =>
  isTimed &&
  !!endDate && (
    <View testID={`${section.id}_viewAll_offer_list_countdown_timer`}>
      <CountdownTimer endDate={endDate} isModal={section.isModal} />
    </View>
  );

function Browse({ section, offer, onClose, id }: OfferProps & { id: string }) {
  if (offer.isBankOffer) return null;
  const { browseUrl, title = '' } = offer;
  const browse = () => {
    onClose();
    section.report?.('View eligible clicked', title);
    navigate(formEncodedUrl(browseUrl || promotionPath(title), HOME_PATH));
  };
  return (
    <TextLink
      label={section.browse}
      onPress={browse}
      testID={`${id}_browsePromo_url`}
      labelTestID={`${id}_${section.browseTestID}`}
    />
  );
}

function ListedOffer(props: OfferProps & { onOpen: () => void }) {
  const { section, offer, onOpen } = props;
  const [shown, setShown] = useState(0);
  const [whole, setWhole] = useState(0);
  const isCut = shown > 0 && whole > shown + 1;
  const id = `${section.id}_viewAll_offer_list`;
  return (
    <View style={[styles.offer, styles.listed]}>
      {offer.isBestPrice && <BestPriceTag />}
      <Text testID={`${id}_title`} style={styles.headline}>
        {headlineOf(offer)}
      </Text>
      <View style={styles.excerpt}>
        <Text
          testID={`${id}_description`}
          style={styles.text}
          numberOfLines={2}
          onLayout={({ nativeEvent }) => setShown(nativeEvent.layout.height)}
        >
          {offer.description}
        </Text>
        {/* Tells by its height whether there is more to read. */}
        <Text
          style={[styles.text, styles.unseen]}
          {...getHiddenProps(true)}
          onLayout={({ nativeEvent }) => setWhole(nativeEvent.layout.height)}
        >
          {offer.description}
        </Text>
      </View>
      <Countdown {...props} />
      <View style={styles.links}>
        <Browse {...props} id={id} />
        {isCut && (
          <TextLink label="More Details" onPress={onOpen} testID={`${section.id}_viewAll_more_button`} />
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
  ids: Pick<OfferSection['ids'], 'panel' | 'header' | 'back' | 'title'>;
}

const Panel = ({ title, isBestPrice, onBack, children, ids }: PanelProps) => (
  <View testID={ids.panel} style={styles.panel}>
    <SheetHead
      heading={title}
      headTestID={ids.header}
      headingTestID={ids.title}
      back={<IconButton icon="back" label="Back" onPress={onBack} testID={ids.back} />}
      mark={isBestPrice && <BestPriceTag testID="offersAndDiscountsListSection_fullDetails_bestPriceTag" />}
    />
    <ScrollView style={styles.below}>{children}</ScrollView>
  </View>
);

function FullDetailsPanel({ onBack, ...props }: OfferProps & { onBack: () => void }) {
  const { section, offer } = props;
  const { ids, promotionTitle } = section;
  return (
    <Panel
      title={(!offer.isBankOffer && promotionTitle) || headlineOf(offer)}
      isBestPrice={offer.isBestPrice}
      onBack={onBack}
      ids={ids}
    >
      <View style={styles.offer}>
        <Text testID={ids.text} style={styles.text}>
          {offer.description}
        </Text>
        <Countdown {...props} />
        <View style={styles.links}>
          <Browse {...props} id={ids.browse} />
        </View>
      </View>
    </Panel>
  );
}

/** Covers the list, which stays as it was. */
function OpenedOffer(props: OfferProps & { onBack: () => void }) {
  const back = useEffectEvent(props.onBack);
  useEffect(() => onDismiss(() => back()), []);
  return (
    <View style={styles.cover}>
      <FullDetailsPanel {...props} />
    </View>
  );
}

interface Props {
  section: OfferSection;
  heading: string;
  offers: readonly OfferEntry[];
  /** Shown alone; otherwise all of them are. */
  only?: OfferEntry;
  onClose: () => void;
}

export function OfferSheet({ section, heading, offers, only, onClose }: Props) {
  const [opened, setOpened] = useState<OfferEntry>();
  const { id } = section;
  const all = { section, onClose };
  return (
    <Overlay
      label={heading}
      onClose={onClose}
      testID={`${id}_bottomsheet_offerDescription_container`}
      outsideTestID={`${id}_modal_backdrop`}
    >
      <Sheet style={styles.sheet} onClose={onClose} pullerTestID="viewall_offer_modal_puller">
        {only ? (
          <FullDetailsPanel {...all} offer={only} onBack={onClose} />
        ) : (
          <View style={styles.panel}>
            <View style={styles.panel} {...getHiddenProps(!!opened)}>
              <Panel
                title={heading}
                onBack={onClose}
                ids={{
                  panel: `${id}_viewAll_content_container`,
                  back: `${id}_viewAll_leftArrow_button`,
                  title: `${id}_viewAll_content_heading`,
                }}
              >
                <View testID={`${id}_viewAll_offer_list`}>
                  {offers.map((offer, at) => (
                    <ListedOffer key={at} {...all} offer={offer} onOpen={() => setOpened(offer)} />
                  ))}
                </View>
              </Panel>
            </View>
            {opened && <OpenedOffer {...all} offer={opened} onBack={() => setOpened(undefined)} />}
          </View>
        )}
      </Sheet>
    </Overlay>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  sheet: { minHeight: 260, maxHeight: '70%' },
  panel: { flexShrink: 1 },
  cover: { ...StyleSheet.absoluteFill, backgroundColor: palette.background.white },
  below: { borderTopWidth: 1, borderTopColor: palette.divider },
  offer: { marginHorizontal: 16, paddingVertical: 16, gap: 8, alignItems: 'flex-start' },
  listed: { borderBottomWidth: 1, borderBottomColor: palette.divider },
  headline: texts.title,
  excerpt: { alignSelf: 'stretch', overflow: 'hidden' },
  text: texts.body,
  unseen: { position: 'absolute', left: 0, right: 0, opacity: 0 },
  links: { flexDirection: 'row', flexWrap: 'wrap', gap: 24 },
}));

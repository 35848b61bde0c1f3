/** Wide banners one below the other. Every layout type is drawn the same way. */
import { useState } from 'react';
import { Pressable, Text, useWindowDimensions, View } from 'react-native';
import { Divider } from '@/features/content/screens/Divider';
import { newGaEventTracker } from '@/services/reports';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { KVNSisTimer, KVNTimer } from './BannerTimer';
import { BlockTitle } from './BlockTitle';
import {
  type BannerCard,
  type BlockProps,
  toBannerCards,
  isShopInShopBlock,
  openCmsLink,
  reportHomeTap,
  reportPromotion,
} from './blocks';
import { CmsImage } from './CmsImage';
import { toClockTime, isNowBetween, secondsUntil } from './timeLeft';

/** What the home page reports of a tap: an offer that is about to end goes with the time that it had left. */
function getHomeTapReport(slotId = '', end: BannerCard['timerEndTime']): [action: string, label: string] {
  if (slotId.includes('PromoStrip2')) return ['bankoffer', 'bankoffer'];
  if (!slotId.includes('PromoStrip')) return ['', ''];
  const { hours, minutes, seconds } = toClockTime(Math.max(secondsUntil(end), 0) || 0);
  return ['countdown', `${hours}HRS ${minutes}MINS ${seconds}SEC`];
}

const DESIGN_WIDTH = 390;

interface BannerProps {
  block: BlockProps;
  banner: BannerCard;
}

function Banner({ block, banner }: BannerProps) {
  const { component, slot, slotPosition, page } = block;
  const { title = '', gridBanners = [] } = component;
  const { picture, promotion, place, bannerLead, bannerTitle, bannerDescription, linkUrlText } = banner;
  const [button] = banner.buttons ?? [];
  const [endedAt, setEndedAt] = useState<BannerCard['timerEndTime']>();
  const window = useWindowDimensions();
  const isTimed = banner.showTimer === 'true';
  // A new page may have another offer in its place.
  const isOver = endedAt !== undefined && endedAt === banner.timerEndTime;
  if (isTimed && (isOver || !isNowBetween(banner.timerStartTime, banner.timerEndTime))) return null;

  function open() {
    if (page === 'UberHome') {
      reportHomeTap(...getHomeTapReport(slot.slotId, banner.timerEndTime), slotPosition);
    } else {
      const name = title || 'info banner';
      newGaEventTracker(
        {
          eventAction: name,
          eventLabel: linkUrlText || banner.linkTextList?.[0],
          bannerName: name,
          bannerPosition: place,
          bannerImpressionCount: gridBanners.length,
        },
        'modularBlockCampaigns',
      );
    }
    reportPromotion(page, promotion, 'promotionClick');
    openCmsLink(banner.urlLink);
  }

  const isVideo = banner.bannerType === 'VIDEO';
  const Timer = page === 'ShopInShop' ? KVNSisTimer : KVNTimer;
  return (
    <>
      {!isVideo && (
        <View>
          <Pressable
            accessibilityRole="link"
            accessibilityLabel={linkUrlText || bannerTitle || title}
            onPress={open}
            style={({ pressed }) => pressed && styles.pressed}
          >
            <CmsImage uri={picture} gaData={promotion} />
          </Pressable>
          {isTimed && (
            <View
              style={[
                styles.timer,
                banner.appStyleClass === 'big' ? styles.left : styles.right,
                // On a small phone the picture and what it says are smaller too.
                { transform: [{ scale: Math.min(1, window.width / DESIGN_WIDTH) }] },
              ]}
            >
              <Timer
                key={banner.timerEndTime}
                totalSeconds={secondsUntil(banner.timerEndTime)}
                shortTitle={banner.shortTitle}
                hideTimer={() => setEndedAt(banner.timerEndTime)}
              />
            </View>
          )}
        </View>
      )}
      {(bannerLead || bannerTitle || bannerDescription || button?.text) && (
        <View style={styles.texts}>
          {bannerLead && <Text style={styles.lead}>{bannerLead}</Text>}
          {bannerTitle && <Text style={styles.title}>{bannerTitle}</Text>}
          {bannerDescription && <Text style={styles.description}>{bannerDescription}</Text>}
          {!isVideo && button?.text && <Button label={button.text} onPress={() => openCmsLink(button.url)} />}
        </View>
      )}
      {place === gridBanners.length && page === 'UberHome' && !isShopInShopBlock(block) && <Divider />}
    </>
  );
}

export function KVNBannerGrid(block: BlockProps) {
  const { title, gridBanners = [] } = block.component;
  if (gridBanners.length === 0) return null;
  return (
    <View>
      {title && (
        <View style={styles.heading}>
          <BlockTitle>{title}</BlockTitle>
        </View>
      )}
      {toBannerCards(block, gridBanners).map((banner) => (
        <Banner key={banner.place} block={block} banner={banner} />
      ))}
    </View>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  heading: { paddingTop: 16 },
  pressed: { opacity: 0.9 },
  timer: { position: 'absolute', top: 0, bottom: 0, justifyContent: 'center', pointerEvents: 'none' },
  left: { left: 0, transformOrigin: 'left' },
  right: { right: 0, transformOrigin: 'right' },
  texts: { padding: 16, gap: 8 },
  lead: {
    textAlign: 'center',
    ...texts.small,
  },
  title: {
    textAlign: 'center',
    fontFamily: typography.fontFamilyBold,
    fontSize: 20,
    lineHeight: 26,
    color: palette.text.primary,
  },
  description: {
    textAlign: 'center',
    ...texts.body,
  },
}));

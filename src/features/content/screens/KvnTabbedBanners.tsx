import { type RouteProp, useRoute } from '@react-navigation/native';
import { useRef, useState } from 'react';
import { Pressable, View } from 'react-native';
import type { CmsBanner, CmsComponent } from '@/features/content/state/cmsPage';
import type { Routes } from '@/services/navigation/routes';
import { newGaEventTracker } from '@/services/reports';
import { logMoengageEvent } from '@/services/reports/marketing';
import { bannerImpressionAndClickEvent } from '@/services/reports/shoppingEvents';
import { getCache } from '@/ui/images/imageSizeCache';
import { filterBannerImages } from '@/ui/images/renditions';
import { createStyles, theme } from '@/ui/theme';
import { Carousel } from '@/ui/views/Carousel';
import {
  type BannerCard,
  type BlockProps,
  isReportingPageOpen,
  openCmsLink,
  reportHomeTap,
  toBannerCards,
} from './blocks';
import { CmsImage } from './CmsImage';
import { useReportWhenSeen } from './useReportWhenSeen';

const { palette } = theme;

/**
 * `shape` sets the proportions of the banners until the first image has loaded. `dots` sets the colour and position of
 * the dots that show how many banners there are. On the home page, they are below the image.
 */
const HOME_LOOK = { shape: { width: 1, height: 0.85 }, dots: { color: palette.primary.main, bottom: -13 } };
const PAGE_LOOKS: Readonly<Record<BlockProps['page'], typeof HOME_LOOK>> = {
  UberHome: HOME_LOOK,
  Category: HOME_LOOK,
  Department: { shape: { width: 1, height: 1 }, dots: { color: palette.primary.main, bottom: 3 } },
  ShopInShop: { shape: { width: 1, height: 0.85 }, dots: { color: palette.common.black, bottom: 4 } },
};

/** Divides a banner with several links into zones of equal width, one for each link. */
const getLinkZones = ({ urlLinkList = [], linkUrlText = '' }: CmsBanner) =>
  urlLinkList.map((_, zone, { length }) => ({
    zone,
    label: length > 1 ? `${linkUrlText} ${zone + 1}` : linkUrlText,
  }));

function reportBannerTap(
  { component, slot, page }: BlockProps,
  { linkUrlText = '', position, promotion }: BannerCard,
  zone: number,
  departmentPage: string,
) {
  if (page === 'UberHome') {
    const isHero = slot.slotId?.includes('HeroBanner');
    reportHomeTap(isHero ? 'herobannerclick' : '', isHero ? zone + 1 : '');
  } else {
    newGaEventTracker(
      {
        eventAction: 'Hero banner',
        eventLabel: linkUrlText,
        bannerName: 'Hero banner',
        bannerPosition: position,
        departmentPage,
        bannerImpressionCount: component.tabbedBanners?.length ?? 0,
      },
      'modularBlockCampaigns',
    );
  }
  logMoengageEvent('CLICK_BANNER', { title: linkUrlText });
  bannerImpressionAndClickEvent(promotion, 'promotionClick');
}

/** Returns a function that reports the view of a banner. Each banner is reported once until the page is refreshed. */
function useViewReports(component: CmsComponent, banners: readonly BannerCard[]) {
  const reportedIndexes = useRef(new Set<number>());
  const reportView = (index: number) => {
    const banner = banners[index];
    if (!banner || reportedIndexes.current.has(index)) return;
    reportedIndexes.current.add(index);
    bannerImpressionAndClickEvent(banner.promotion, 'promoView');
  };
  useReportWhenSeen(component, () => {
    reportedIndexes.current.clear();
    reportView(0);
  });
  return reportView;
}

/** Large banners at the top of a page. They change automatically, and look the same for all layout types. */
export function KvnTabbedBanners(block: BlockProps) {
  const { component, page } = block;
  const { params } = useRoute<RouteProp<Routes>>();
  const { shape: initialShape, dots } = PAGE_LOOKS[page];
  const banners = toBannerCards(block, filterBannerImages(component.tabbedBanners));
  // If the first image was shown before, its size is known already.
  const firstImageUrl = banners[0]?.imageUrl ?? '';
  const [shape, setShape] = useState(() => getCache(firstImageUrl) ?? initialShape);
  const reportView = useViewReports(component, banners);

  const open = (banner: BannerCard, zone: number) => {
    openCmsLink(banner.urlLinkList?.[zone]);
    reportBannerTap(block, banner, zone, params?.did ?? '');
  };

  const aspectRatio = shape.width / shape.height;
  const renderBanner = (banner: BannerCard, index: number) =>
    banner.bannerType !== 'VIDEO' && (
      <>
        <CmsImage
          testID={`tabbed_banner_image_${index}`}
          uri={banner.imageUrl}
          style={{ aspectRatio }}
          onSize={index === 0 ? setShape : undefined}
        />
        {/* A banner may have several links side by side. */}
        <View style={styles.zones}>
          {getLinkZones(banner).map(({ zone, label }) => (
            <Pressable
              key={zone}
              testID={`tabbed_banner_touchable_link_${zone}`}
              accessibilityRole="link"
              accessibilityLabel={label}
              style={styles.zone}
              onPress={() => open(banner, zone)}
            />
          ))}
        </View>
      </>
    );

  return (
    <View testID="tabbed_banner_wrapper" style={{ aspectRatio }}>
      <Carousel
        testID="tabbed_banner_slider_container"
        pageTestID="tabbed_banner_item_main_container_"
        label="Offers"
        interval={5000}
        dots={{ ...dots, testID: 'tabbed_banner_carousel_dots' }}
        pages={banners}
        renderPage={renderBanner}
        onTurn={(index) => isReportingPageOpen() && reportView(index)}
      />
    </View>
  );
}

const styles = createStyles(() => ({
  zones: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, flexDirection: 'row' },
  zone: { flex: 1 },
}));

/** What the blocks of content pages have in common: what they are given, where they lead, and what they report. */

import { runtimePageProps } from '@/config/build';
import { isShopInShop } from '@/config/shops';
import type { CmsBanner, CmsComponent, CmsSlot } from '@/features/content/state/cmsPage';
import { formEncodedUrl } from '@/services/navigation/links';
import { navigate } from '@/services/navigation/navigation';
import { NavigationService } from '@/services/navigation/navigationService';
import { newGaEventTracker } from '@/services/reports';
import { bannerImpressionAndClickEvent, type PromotionEventData } from '@/services/reports/shopping';
import { sisImageMapper } from '@/ui/images/renditions';

export interface BlockProps {
  component: CmsComponent;
  /** The slot that the component stands in. */
  slot: CmsSlot;
  /** The slot's place on its page, from 1. */
  slotPosition: number;
  page: 'UberHome' | 'Department' | 'ShopInShop' | 'Category';
}

/** A shop in the shop has pages of its own, and now and then a slot on the home page. */
export const isShopInShopBlock = ({ page, slot }: Pick<BlockProps, 'page' | 'slot'>) =>
  isShopInShop(page) || (page === 'UberHome' && slot.type === 'KVNSisComponent');

/** The small pictures at the head of a department or a shop in the shop. */
export const isTopCategories = (block: Pick<BlockProps, 'page' | 'slot'>) =>
  isShopInShopBlock(block)
    ? block.slot.slotId?.includes('Section0Slot')
    : block.page === 'Department' && block.slot.slotId?.includes('Section0ASlot');

/** Opens a link of the content service: a path of the shop or a whole address. Without one it opens the home page. */
export const openCmsLink = (link?: string) => navigate(formEncodedUrl(link, runtimePageProps.prefixUrl));

type PromotionSource = Pick<BlockProps, 'slot' | 'slotPosition'>;

/** How reports name one promotion of a block; `place` counts from 1. */
export const promotionOf = (
  { slot, slotPosition }: PromotionSource,
  label: string | undefined,
  place: number,
  kind: 'widget' | 'module' = 'widget',
): PromotionEventData => ({
  promotion_id: slot.name ?? '',
  promotion_name: `${label ?? ''}-${kind}${slotPosition}`,
  creative_slot: place,
});

/** A block's banners, each with its picture and with how reports name it. */
export const toBannerCards = (source: PromotionSource, banners: readonly CmsBanner[] = []) =>
  banners.map((banner, index) => ({
    ...banner,
    /** From 1. */
    place: index + 1,
    picture: sisImageMapper(banner.medias),
    promotion: promotionOf(source, banner.linkUrlText, index + 1),
  }));

export type BannerCard = ReturnType<typeof toBannerCards>[number];

const REPORTING_PAGES: readonly string[] = ['UberHome', 'Department', 'ShopInShop'];

/** Whether a page that reports its promotions is what the shopper sees: another screen may cover it. */
export const isReportingPageOpen = () => REPORTING_PAGES.includes(NavigationService.getCurrentRouteName());

/** What is shown and tapped on the category page is no promotion. */
export function reportPromotion(
  page: BlockProps['page'],
  promotion: PromotionEventData,
  kind: 'promoView' | 'promotionClick',
) {
  if (page !== 'Category') bannerImpressionAndClickEvent(promotion, kind);
}

export const reportHomeTap = (eventAction: string, eventLabel: string | number, eventValue?: number) =>
  newGaEventTracker(
    { eventCategory: 'Uber Homepage', eventAction, eventLabel, eventValue },
    'uberHomePageEvent',
  );

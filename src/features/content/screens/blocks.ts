/** Props, sizes, links and reports that the blocks of CMS pages have in common. */

import { useWindowDimensions } from 'react-native';
import { runtimePageProps } from '@/config/build';
import { isShopInShop } from '@/config/shops';
import type { CmsBanner, CmsComponent, CmsSlot } from '@/features/content/state/cmsPage';
import { addPathPrefix } from '@/services/navigation/links';
import { navigate } from '@/services/navigation/navigation';
import { NavigationService } from '@/services/navigation/navigationService';
import { reportAnalyticsEvent } from '@/services/reports';
import { type PromotionEventData, reportBannerEvent } from '@/services/reports/shoppingEvents';
import { getMediaUrl, getTileWidth } from '@/ui/images/renditions';

export interface BlockProps {
  component: CmsComponent;
  slot: CmsSlot;
  /** Position of the slot on its page, counted from 1. */
  slotPosition: number;
  page: 'UberHome' | 'Department' | 'ShopInShop' | 'Category';
}

/** Height that a block reserves until its content or its last height is known. */
export const PLACEHOLDER_HEIGHT = 250;

/**
 * Checks whether a block belongs to a shop-in-shop, which is the shop of one brand. A shop-in-shop has its own pages,
 * and sometimes a slot on the home page.
 */
export const isShopInShopBlock = ({ page, slot }: Pick<BlockProps, 'page' | 'slot'>) =>
  isShopInShop(page) || (page === 'UberHome' && slot.type === 'KVNSisComponent');

/** Checks whether a block shows the small category images at the top of a department or a shop-in-shop. */
export const hasTopCategories = (block: Pick<BlockProps, 'page' | 'slot'>) =>
  isShopInShopBlock(block)
    ? block.slot.slotId?.includes('Section0Slot')
    : block.page === 'Department' && block.slot.slotId?.includes('Section0ASlot');

/** Opens a link of a CMS page: a path of the shop or a complete URL. Without a link, it opens the home page. */
export const openCmsLink = (link?: string) => navigate(addPathPrefix(link, runtimePageProps.prefixUrl));

type SlotProps = Pick<BlockProps, 'slot' | 'slotPosition'>;

/** Returns the data with which a promotion is reported. `position` is its position in the block, counted from 1. */
export const toPromotionEvent = (
  { slot, slotPosition }: SlotProps,
  label: string | undefined,
  position: number,
  blockType: 'widget' | 'module' = 'widget',
): PromotionEventData => ({
  promotion_id: slot.name ?? '',
  promotion_name: `${label ?? ''}-${blockType}${slotPosition}`,
  creative_slot: position,
});

/** Adds to each banner its position, the URL of its image or video, and the data with which it is reported. */
export const toBannerCards = (block: SlotProps, banners: readonly CmsBanner[] = []) =>
  banners.map((banner, index) => ({
    ...banner,
    /** Counted from 1. */
    position: index + 1,
    mediaUrl: getMediaUrl(banner.medias),
    promotion: toPromotionEvent(block, banner.linkUrlText, index + 1),
  }));

export type BannerCard = ReturnType<typeof toBannerCards>[number];

const PAGES_WITH_PROMOTION_REPORTS: readonly string[] = ['UberHome', 'Department', 'ShopInShop'];

/**
 * Checks whether the shopper sees a page whose banners are reported as promotions. Returns false while another screen
 * covers that page.
 */
export const isPageWithPromotionReportsOpen = () =>
  PAGES_WITH_PROMOTION_REPORTS.includes(NavigationService.getCurrentRouteName());

/** Returns the width of a card, if the shopper is to see this number of columns. Part of a column is possible too. */
export const useCardWidth = ({ columns, gap, margin }: { columns: number; gap: number; margin: number }) =>
  getTileWidth(columns, gap, margin, useWindowDimensions());

/** Reports that the shopper has seen or tapped a promotion. The category page has no promotions. */
export function reportPromotion(
  page: BlockProps['page'],
  promotion: PromotionEventData,
  event: 'promoView' | 'promotionClick',
) {
  if (page !== 'Category') reportBannerEvent(promotion, event);
}

export const reportHomeTap = (eventAction: string, eventLabel: string | number, eventValue?: number) =>
  reportAnalyticsEvent(
    { eventCategory: 'Uber Homepage', eventAction, eventLabel, eventValue },
    'uberHomePageEvent',
  );

/** Names under which the web shop uses this code. */
export { hasTopCategories as isTopCategories };

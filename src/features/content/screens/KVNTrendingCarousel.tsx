/** Cards with pictures: a row to scroll, or a grid. */
import { Text, View, type ViewStyle } from 'react-native';
import { createStyles } from '@/ui/theme';
import { BannerCarouselV2, BannerCarouselV3, BannerCarouselV4 } from './BannerCarousels';
import { BlockTitle } from './BlockTitle';
import { type BlockProps, isShopInShopBlock, isTopCategories } from './blocks';

/** The home page's links to promotions, and to the shop's pages elsewhere. */
const LINK_ROW_SLOTS = ['uberhome-mobile-v2-PromoWidget4', 'uberhome-mobile-v2-SocialMediaLinks'];

function getCardLayout({ component, slot, page }: BlockProps) {
  if (Number(component.responsiveRow ?? 1) !== 1) return BannerCarouselV3;
  const isLinkRow = page === 'UberHome' && LINK_ROW_SLOTS.some((name) => slot.slotId?.includes(name));
  return isLinkRow ? BannerCarouselV4 : BannerCarouselV2;
}

function getSpacing(block: BlockProps): ViewStyle {
  const { component, slot, page } = block;
  const minHeight = isTopCategories(block)
    ? 80
    : slot.slotId?.includes('uberhome-mobile-v2-DepartmentCarousel')
      ? 110
      : 0;
  if (!isShopInShopBlock(block)) return { minHeight, paddingVertical: 16 };
  const isPadded =
    page === 'ShopInShop' && !component.headerImage && !component.descStyleDesign?.includes('nopadding');
  return { minHeight, paddingBottom: isPadded ? 16 : 12 };
}

interface Props extends BlockProps {
  /** For the carousels of a list: how many cards stand before the one that leads to all. */
  cardLimit?: number;
}

export function KVNTrendingCarousel(block: Props) {
  const { title, trendingBanners = [], responsiveColumn } = block.component;
  if (trendingBanners.length === 0 || !Number(responsiveColumn)) return null;
  const isOfList = block.cardLimit !== undefined;
  const Cards = getCardLayout(block);
  return (
    <View testID="kvn_trendingCarousel_main_container" style={!isOfList && getSpacing(block)}>
      {title && !isOfList && <BlockTitle>{title}</BlockTitle>}
      {title && isOfList && (
        <Text accessibilityRole="header" style={styles.listTitle}>
          {title}
        </Text>
      )}
      <Cards {...block} />
    </View>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  listTitle: {
    paddingHorizontal: 16,
    paddingBottom: 12,
    fontFamily: typography.fontFamilySemibold,
    fontSize: 16,
    lineHeight: 24,
    color: palette.text.primary,
  },
}));

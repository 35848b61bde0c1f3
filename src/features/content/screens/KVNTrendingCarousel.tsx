import { Text, View, type ViewStyle } from 'react-native';
import { createStyles } from '@/ui/theme';
import { BannerCarouselV2, BannerCarouselV3, BannerCarouselV4 } from './BannerCarousels';
import { BlockTitle } from './BlockTitle';
import { type BlockProps, isShopInShopBlock, isTopCategories } from './blocks';

/** Slots of the home page with links to promotions and social networks. Their cards show only images. */
const LINK_ROW_SLOTS = ['uberhome-mobile-v2-PromoWidget4', 'uberhome-mobile-v2-SocialMediaLinks'];

function chooseCarousel({ component, slot, page }: BlockProps) {
  if (Number(component.responsiveRow ?? 1) !== 1) return BannerCarouselV3;
  const isLinkRow = page === 'UberHome' && LINK_ROW_SLOTS.some((name) => slot.slotId?.includes(name));
  return isLinkRow ? BannerCarouselV4 : BannerCarouselV2;
}

function getMinHeight(block: BlockProps) {
  if (isTopCategories(block)) return 80;
  return block.slot.slotId?.includes('uberhome-mobile-v2-DepartmentCarousel') ? 110 : 0;
}

function getSpacing(block: BlockProps): ViewStyle {
  const { component, page } = block;
  const minHeight = getMinHeight(block);
  if (!isShopInShopBlock(block)) return { minHeight, paddingVertical: 16 };
  const hasPadding =
    page === 'ShopInShop' && !component.headerImage && !component.descStyleDesign?.includes('nopadding');
  return { minHeight, paddingBottom: hasPadding ? 16 : 12 };
}

interface Props extends BlockProps {
  /** Number of cards after which a link leads to all of them. Only set if the carousel is one of several in a list. */
  cardLimit?: number;
}

/** Cards with images, in a row or in a grid. */
export function KVNTrendingCarousel(block: Props) {
  const { title, trendingBanners = [], responsiveColumn } = block.component;
  if (trendingBanners.length === 0 || !Number(responsiveColumn)) return null;
  const isInList = block.cardLimit !== undefined;
  const Carousel = chooseCarousel(block);
  return (
    <View testID="kvn_trendingCarousel_main_container" style={!isInList && getSpacing(block)}>
      {title && !isInList && <BlockTitle>{title}</BlockTitle>}
      {title && isInList && (
        <Text accessibilityRole="header" style={styles.listTitle}>
          {title}
        </Text>
      )}
      <Carousel {...block} />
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

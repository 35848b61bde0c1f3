import { useState } from 'react';
import { Text, View } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { isNesterraConcept } from '@/config/shops';
import { badgePositions } from '@/features/catalogue/screens/Badges';
import { ProductCarousel } from '@/features/catalogue/screens/ProductCarousel';
import type { CmsComponent, CmsProduct } from '@/features/content/state/cmsPage';
import { reportProductTap } from '@/services/reports/shoppingEvents';
import { getCarouselImage } from '@/ui/images/renditions';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { BlockTitle } from './BlockTitle';
import { type BlockProps, openCmsLink, reportPromotion, toPromotionEvent } from './blocks';
import { type CountdownProps, isNowBetween, secondsUntil, useTimeLeft } from './timeLeft';

function SaleCountdown(countdown: CountdownProps) {
  const { clockParts } = useTimeLeft(countdown);
  const [hours, minutes, seconds] = clockParts;
  return (
    <Text testID="kvn_timer_text" role="timer" style={styles.timer}>
      {`Sale ends in ${hours}h:${minutes}m:${seconds}s`}
    </Text>
  );
}

/** Unlike in the basket, the configuration can't turn off portraits here. Only the editors decide. */
const CAN_BE_PORTRAIT = true;

const toTileProps = (product: CmsProduct, isPortrait: boolean) => ({
  id: product.code ?? '',
  url: product.url,
  name: product.name,
  imageSrc: getCarouselImage(product, isPortrait ? 'portrait' : 'square', CAN_BE_PORTRAIT)?.url,
  isPortrait,
  placeholderName: isPortrait ? ('loading_rect_150@2x.png' as const) : undefined,
  price: product.price?.value,
  wasPrice: product.basePrice?.value,
  badgesData: product.badges?.flatMap(({ badges, visible, position = '' }) =>
    visible ? { text: badges?.title || badges?.code, position: badgePositions[position] } : [],
  ),
});

/** Checks whether the block belongs to a sale that hasn't started or is over. */
function isOutsideSalePeriod({ showTimer, timerStartTime, timerEndTime }: CmsComponent) {
  // The text "false" also means a sale, but one without a countdown.
  const belongsToSale = Boolean(showTimer);
  const hasNotStarted = Number(timerStartTime) > Date.now();
  const isOver = Number(timerEndTime) < Date.now();
  return belongsToSale && (hasNotStarted || isOver);
}

/** Hides a block outside its sale. Call `hide` when the countdown ends. */
function useSaleVisibility(component: CmsComponent) {
  const [state, setState] = useState(() => ({ component, isHidden: isOutsideSalePeriod(component) }));
  // After a refresh of the page, the block may contain another sale, so check again.
  if (state.component !== component) setState({ component, isHidden: isOutsideSalePeriod(component) });
  return { isHidden: state.isHidden, hide: () => setState({ component, isHidden: true }) };
}

/** Products that editors have chosen, permanently or for a sale. */
export default function CmsProductCarousel(block: BlockProps) {
  const { component, page } = block;
  const { title, products = [], link, timerStartTime, timerEndTime } = component;
  const { showRectImg: hasPortraitImages = false } = component;
  const { isHidden, hide } = useSaleVisibility(component);
  if (isHidden) return null;

  const hasCountdown = String(component.showTimer) === 'true';

  const reportView = (index: number) =>
    reportPromotion(page, toPromotionEvent(block, products[index]?.code, index + 1), 'promoView');
  const reportClick = ({ code, name, price, brand, categories }: CmsProduct, index: number) => {
    void reportProductTap({
      item_list_name: '',
      item_name: name,
      item_id: code,
      price: price?.value,
      item_brand: brand?.name,
      item_category: categories?.[0]?.code ?? '',
      index: index + 1,
    });
    reportPromotion(page, toPromotionEvent(block, code, index + 1), 'promotionClick');
  };
  // Only department pages report views and taps of products.
  const isReported = page === 'Department';

  return (
    <View testID="kvn_productcarousel_v2_main_container" style={[styles.block, hasCountdown && styles.sale]}>
      {title && <BlockTitle testID="kvn_productcarousel_v2_timer_title">{title}</BlockTitle>}
      {hasCountdown && isNowBetween(timerStartTime, timerEndTime) && (
        <SaleCountdown key={timerEndTime} totalSeconds={secondsUntil(timerEndTime)} onEnd={hide} />
      )}
      {products.length > 0 && (
        <ProductCarousel
          testID="product_carousel_v2_list"
          itemTestID={(index) => `product_carousel_v2_list_item_container_${index}`}
          products={products.map((product, index) => ({
            ...toTileProps(product, hasPortraitImages),
            onOpen: isReported ? () => reportClick(product, index) : undefined,
          }))}
          onSeen={isReported ? reportView : undefined}
          hasColouredBackground={hasCountdown || !!block.slot.bgColor}
        />
      )}
      {link?.linkName && (
        <View testID="kvn_productcarousel_v2_link" style={styles.link}>
          <Button label={link.linkName} outlined onPress={() => openCmsLink(link.url)} />
        </View>
      )}
    </View>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  block: { paddingVertical: 16 },
  sale: { backgroundColor: 'rgba(247,81,57,0.05)' },
  timer: {
    paddingHorizontal: 16,
    paddingBottom: 12,
    textAlign: isNesterraConcept(BUILD_CONCEPT) ? 'center' : 'auto',
    fontFamily: typography.fontFamilyBold,
    fontSize: 16,
    fontVariant: ['tabular-nums'],
    color: palette.common.errorIcon,
  },
  link: { minWidth: 150, marginTop: 20, alignSelf: 'center' },
}));

/** Gallery of the product's images and videos, with badges and buttons on top. A tap opens the full-screen view. */
import { useIsFocused } from '@react-navigation/native';
import { useRef, useState } from 'react';
import { Pressable, View } from 'react-native';
import { useSelector, useStore } from 'react-redux';
import { FavouriteButton } from '@/features/catalogue/screens/FavouriteButton';
import type { RootState } from '@/shell/store/reducers';
import { AutoSizeImage } from '@/ui/images/AutoSizeImage';
import { saveLoadedImageSize } from '@/ui/images/imageSizeCache';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';
import { ProductBadge } from '@/ui/views/ProductBadge';
import { getPricePromotionResponse } from '../../state/offers';
import { getProductForm, productZoomPageClose, productZoomPageOpen } from '../../state/productForm';
import { getProductPageResponse } from '../../state/productPage';
import { getColorOrProductCode, getFavouriteReportData } from '../productReports';
import { useProductId } from '../useProductId';
import { Badges } from './Badges';
import { GalleryVideo } from './GalleryVideo';
import { getGalleryPages, getPageLabel, getPlaceholderImage, hasPortraitImages } from './galleryPages';
import { PageIndicator } from './PageIndicator';
import { Pager, type PagerHandle } from './Pager';
import { ZoomView } from './ZoomView';

/** Width of a portrait image, divided by its height. */
const PORTRAIT_ASPECT_RATIO = 0.74;

interface Props {
  /** Called when the shopper adds the product to the cart from the full-screen view. */
  onAdd: () => void;
}

function ImageGallery({ onAdd }: Props) {
  const { dispatch, getState } = useStore<RootState>();
  const isFocused = useIsFocused();
  const pid = useProductId();
  const { name = '', brand, price, isGiftCard } = useSelector(getProductPageResponse).data;
  const { color, showZoomPage } = useSelector(getProductForm);
  const isZoomed = showZoomPage && isFocused;
  const { badges } = useSelector(getPricePromotionResponse).data;
  const pages = useSelector(getGalleryPages);
  const placeholderName = useSelector(getPlaceholderImage);
  const aspectRatio = useSelector(hasPortraitImages) ? PORTRAIT_ASPECT_RATIO : 1;
  const [currentIndex, setCurrentIndex] = useState(0);
  const pager = useRef<PagerHandle>(null);

  function showPage(index: number) {
    pager.current?.showPage(index);
    setCurrentIndex(index);
  }

  return (
    <View testID="pdp_images_main_container" style={[styles.gallery, { aspectRatio }]}>
      {pages.length === 0 && <RemoteImage placeholderName={placeholderName} style={styles.image} />}
      <Pager
        ref={pager}
        label={`Images of ${name}`}
        currentIndex={currentIndex}
        pageCount={pages.length}
        onPageChange={setCurrentIndex}
        renderPage={(index) => {
          const page = pages[index];
          if (!page) return null;
          if (page.isVideo) {
            const canPlay = index === currentIndex && isFocused && !isZoomed;
            return <GalleryVideo page={page} canPlay={canPlay} testID="pdp_images_list_video" />;
          }
          return (
            <Pressable
              accessibilityRole="button"
              accessibilityLabel={`${getPageLabel(index, pages)}, enlarge`}
              style={styles.fill}
              onPress={() => dispatch(productZoomPageOpen())}
            >
              <RemoteImage
                testID={`pdp_images_image_${index}`}
                source={page.imageUrl}
                placeholderName={placeholderName}
                fit="contain"
                onLoad={(size) => saveLoadedImageSize(page.imageUrl, size)}
                style={styles.image}
              />
            </Pressable>
          );
        }}
      />
      {/* Hidden on videos, because their controls are in the same places. */}
      {!pages[currentIndex]?.isVideo && (
        <>
          <Badges productBadge={badges} sisLogoBadge={brand?.logo} />
          {brand?.logo && <AutoSizeImage uri={brand.logo} alt={brand.name} style={styles.logo} />}
          {isGiftCard && (
            <View testID="gc_instant_delivery_badge_container" style={styles.giftCard}>
              <ProductBadge />
            </View>
          )}
        </>
      )}
      <PageIndicator pages={pages} currentIndex={currentIndex} />
      <FavouriteButton
        productCode={color.colorVariantCode || pid}
        baseProduct={pid}
        name={name}
        price={price?.value}
        imageSrc={pages[0]?.imageUrl}
        getReportData={() => getFavouriteReportData(getState())}
      />
      {isZoomed && (
        <ZoomView
          name={name}
          pages={pages}
          initialIndex={currentIndex}
          onClose={() => dispatch(productZoomPageClose())}
          saveLastIndex={showPage}
          onAdd={onAdd}
        />
      )}
    </View>
  );
}

/** The key makes the gallery start with the first image again when the product or colour changes. */
export function Images(props: Props) {
  return <ImageGallery key={getColorOrProductCode(useSelector(getProductPageResponse).data)} {...props} />;
}

const styles = createStyles(({ palette }) => ({
  gallery: { width: '100%', backgroundColor: palette.background.grey1 },
  fill: { flex: 1 },
  image: { position: 'absolute', width: '100%', height: '100%' },
  logo: { position: 'absolute', right: 14, bottom: 36, height: 32, pointerEvents: 'none' },
  giftCard: { position: 'absolute', bottom: 50, alignSelf: 'center', pointerEvents: 'none' },
}));

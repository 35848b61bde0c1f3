/** The product's pictures and films, with what is said over them. A tap shows them alone on the screen. */
import { useIsFocused } from '@react-navigation/native';
import { useRef, useState } from 'react';
import { Pressable, View } from 'react-native';
import { useSelector, useStore } from 'react-redux';
import { Fav } from '@/features/catalogue/screens/Fav';
import type { RootState } from '@/shell/store/reducers';
import { AutoSizeImage } from '@/ui/images/AutoSizeImage';
import { setCache } from '@/ui/images/knownSizes';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';
import { CommonBadge } from '@/ui/views/CommonBadge';
import { getPricePromotion } from '../../state/offers';
import { productFormResponse, productZoomPageClose, productZoomPageOpen } from '../../state/productForm';
import { productPageResponse } from '../../state/productPage';
import { useProductId } from '../productId';
import { favouriteFacts, shownCode } from '../productReports';
import { Badges } from './Badges';
import { GalleryFilm } from './GalleryFilm';
import { getGalleryPages, getImageLoader, isPortrait, placeOf } from './galleryPages';
import { Marks } from './Marks';
import { Pager, type PagerHandle } from './Pager';
import { ZoomView } from './ZoomView';

interface Props {
  /** The product was put into the basket from among its pictures. */
  onAdd: () => void;
}

function Gallery({ onAdd }: Props) {
  const { dispatch, getState } = useStore<RootState>();
  const isFocused = useIsFocused();
  const pid = useProductId();
  const { name = '', brand, price, isGiftCard } = useSelector(productPageResponse).data;
  const { color, showZoomPage } = useSelector(productFormResponse);
  const isZoomed = showZoomPage && isFocused;
  const { badges } = useSelector(getPricePromotion).data;
  const pages = useSelector(getGalleryPages);
  const imageLoader = useSelector(getImageLoader);
  const aspectRatio = useSelector(isPortrait) ? 0.74 : 1;
  const [current, setCurrent] = useState(0);
  const pager = useRef<PagerHandle>(null);

  function goOnWith(index: number) {
    pager.current?.open(index);
    setCurrent(index);
  }

  return (
    <View testID="pdp_images_main_container" style={[styles.gallery, { aspectRatio }]}>
      {pages.length === 0 && <RemoteImage imageLoader={imageLoader} style={styles.picture} />}
      <Pager
        ref={pager}
        label={`Images of ${name}`}
        index={current}
        count={pages.length}
        onTurn={setCurrent}
        renderPage={(index) => {
          const page = pages[index];
          if (!page) return null;
          if (page.film !== undefined) {
            const isShown = index === current && isFocused && !isZoomed;
            return <GalleryFilm page={page} isShown={isShown} testID="pdp_images_list_video" />;
          }
          return (
            <Pressable
              accessibilityRole="button"
              accessibilityLabel={`${placeOf(index, pages)}, enlarge`}
              style={styles.fill}
              onPress={() => dispatch(productZoomPageOpen())}
            >
              <RemoteImage
                testID={`pdp_images_image_${index}`}
                source={page.picture}
                imageLoader={imageLoader}
                fit="contain"
                onLoad={(size) => setCache(page.picture, size)}
                style={styles.picture}
              />
            </Pressable>
          );
        }}
      />
      {/* A film has its buttons there. */}
      {pages[current]?.film === undefined && (
        <>
          <Badges productBadge={badges} sisLogoBadge={brand?.logo} />
          {brand?.logo && <AutoSizeImage uri={brand.logo} alt={brand.name} style={styles.logo} />}
          {isGiftCard && (
            <View testID="gc_instant_delivery_badge_container" style={styles.giftCard}>
              <CommonBadge />
            </View>
          )}
        </>
      )}
      <Marks pages={pages} index={current} />
      <Fav
        productCode={color.colorVariantCode || pid}
        baseProduct={pid}
        name={name}
        price={price?.value}
        imageSrc={pages[0]?.picture}
        facts={() => favouriteFacts(getState())}
      />
      {isZoomed && (
        <ZoomView
          name={name}
          pages={pages}
          first={current}
          onClose={() => dispatch(productZoomPageClose())}
          onLeft={goOnWith}
          onAdd={onAdd}
        />
      )}
    </View>
  );
}

/** Another product or colour begins with its first picture. */
export function Images(props: Props) {
  return <Gallery key={shownCode(useSelector(productPageResponse).data)} {...props} />;
}

const styles = createStyles(({ palette }) => ({
  gallery: { width: '100%', backgroundColor: palette.background.grey1 },
  fill: { flex: 1 },
  picture: { position: 'absolute', width: '100%', height: '100%' },
  logo: { position: 'absolute', right: 14, bottom: 36, height: 32, pointerEvents: 'none' },
  giftCard: { position: 'absolute', bottom: 50, alignSelf: 'center', pointerEvents: 'none' },
}));

import { Pressable } from 'react-native';
import { useSelector } from 'react-redux';
import { segmentationBanner } from '@/features/content/state/homeWidgets';
import { navigate } from '@/services/navigation/navigation';
import { getUserInfo } from '@/services/session/user';
import { useRequest } from '@/services/useRequest';
import { AutoSizeImage } from '@/ui/images/AutoSizeImage';
import { getMediaUrl } from '@/ui/images/renditions';
import { createStyles } from '@/ui/theme';
import { brandTint } from '@/ui/theme/brand';
import { useKeepHeight } from './StableHeightView';

/** Banner that was chosen for this shopper. Guests have none. */
export function SegmentBannerWidget() {
  const { uid: user = 'current' } = useSelector(getUserInfo);
  const { data, fetching } = useRequest(segmentationBanner, { user }, { reload: 'onEveryVisit' });
  useKeepHeight(fetching);
  const banner = data.trendingBannerList?.[0]?.trendingBanners?.[0];
  const imageUrl = getMediaUrl(banner?.medias);
  if (!imageUrl) return null;
  return (
    <Pressable
      testID="uhp_segment_component_image"
      accessibilityRole="link"
      accessibilityLabel={banner?.linkUrlText || banner?.bannerTitle || 'For you'}
      onPress={() => navigate(banner?.urlLink)}
    >
      <AutoSizeImage
        uri={imageUrl}
        resizeMode="contain"
        placeholderName="loading_rect_150@2x.png"
        style={styles.image}
      />
    </Pressable>
  );
}

const styles = createStyles(() => ({
  image: {
    width: '100%',
    aspectRatio: 420 / 150,
    // Visible beside the loading image, which is smaller than the banner.
    backgroundColor: brandTint,
  },
}));

/** Names under which the web shop uses this code. */
export { SegmentBannerWidget as SegmentationBannerComponent };

import { Pressable } from 'react-native';
import { useSelector } from 'react-redux';
import { personalBanner } from '@/features/content/state/homeWidgets';
import { navigate } from '@/services/navigation/navigation';
import { getUserInfo } from '@/services/session/user';
import { useRequest } from '@/services/useRequest';
import { AutoSizeImage } from '@/ui/images/AutoSizeImage';
import { sisImageMapper } from '@/ui/images/renditions';
import { createStyles } from '@/ui/theme';
import { brandTint } from '@/ui/theme/brand';
import { useStableHeight } from './WidgetRoom';

/** A banner for this one shopper. Guests have none. */
export function SegmentationBannerComponent() {
  const { uid: user = 'current' } = useSelector(getUserInfo);
  const { data, fetching } = useRequest(personalBanner, { user }, 'visit');
  useStableHeight(fetching);
  const banner = data.trendingBannerList?.[0]?.trendingBanners?.[0];
  const picture = sisImageMapper(banner?.medias);
  if (!picture) return null;
  return (
    <Pressable
      testID="uhp_segment_component_image"
      accessibilityRole="link"
      accessibilityLabel={banner?.linkUrlText || banner?.bannerTitle || 'For you'}
      onPress={() => navigate(banner?.urlLink)}
    >
      <AutoSizeImage
        uri={picture}
        resizeMode="contain"
        imageLoader="loading_rect_150@2x.png"
        style={styles.picture}
      />
    </Pressable>
  );
}

const styles = createStyles(() => ({
  picture: {
    width: '100%',
    aspectRatio: 420 / 150,
    // Goes on beside the smaller loading picture.
    backgroundColor: brandTint,
  },
}));

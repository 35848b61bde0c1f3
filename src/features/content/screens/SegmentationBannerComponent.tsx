import { Pressable } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import {
  getSegmentationBannerData,
  getSegmentationBannerResponse,
  resetSegmentationBannerData,
  segmentationBannerInit,
} from '@/features/content/state/homeWidgets';
import { getGeoSegmentDataFromCookie } from '@/features/location/state/storedLocation';
import { navigate } from '@/services/navigation/navigation';
import { getKey } from '@/services/storage';
import { AutoSizeImage } from '@/ui/pictures/AutoSizeImage';
import { sisImageMapper } from '@/ui/pictures/renditions';
import { createStyles } from '@/ui/theme';
import { brandTint } from '@/ui/theme/brand';
import { useVisit } from './useVisit';

/** A banner for this one shopper. Guests have none. */
export function SegmentationBannerComponent() {
  const dispatch = useDispatch();
  const { data } = useSelector(getSegmentationBannerResponse);
  useVisit(async (uid = 'current') => {
    if (!(await getKey('loggedIn_access_token'))) return dispatch(resetSegmentationBannerData());
    const { city } = await getGeoSegmentDataFromCookie();
    dispatch(segmentationBannerInit());
    dispatch(getSegmentationBannerData({ user: uid, city }));
  });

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
      <AutoSizeImage uri={picture} resizeMode="contain" style={styles.picture} />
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

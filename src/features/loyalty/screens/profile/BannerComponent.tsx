import { useNavigation } from '@react-navigation/native';
import { Pressable, View } from 'react-native';
import type { ScreenNavigation } from '@/services/navigation/routes';
import { AutoSizeImage } from '@/ui/images/AutoSizeImage';
import { createStyles } from '@/ui/theme';
import type { MembershipProfileRecord } from '../../state/membership';

interface Props {
  membership: MembershipProfileRecord;
  openCoupons: () => void;
}

/** Pictures for this member alone. */
export function BannerComponent({ membership, openCoupons }: Props) {
  const navigation = useNavigation<ScreenNavigation>();
  const banners = [membership.birthdayBanner, membership.personalisedBanner].flatMap((banner) => {
    const [first] = banner?.medias ?? [];
    return first?.url ? [first] : [];
  });
  const open = (path = '') => {
    if (/voucher/i.test(path)) openCoupons();
    else if (path) navigation.push('WebView', { path });
  };
  if (!banners.length) return null;
  return (
    <View style={styles.banners} testID="banner_container">
      {banners.map(({ url, urlLink }, place) => (
        <Pressable
          key={place}
          style={({ pressed }) => [styles.banner, pressed && styles.pressed]}
          onPress={() => open(urlLink)}
          accessibilityRole="button"
          accessibilityLabel={`Offer ${place + 1} of ${banners.length}`}
          testID={`banner_button_${place}`}
        >
          <AutoSizeImage uri={url} testID={`banner_image_${place}`} />
        </Pressable>
      ))}
    </View>
  );
}

const styles = createStyles(() => ({
  banners: { gap: 16 },
  banner: { borderRadius: 12, overflow: 'hidden' },
  pressed: { opacity: 0.6 },
}));

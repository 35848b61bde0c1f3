import { Pressable, ScrollView, Text, View } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { homePage } from '@/features/home/state/homePage';
import { addPathPrefix } from '@/services/navigation/links';
import { navigate } from '@/services/navigation/navigation';
import { toList } from '@/services/records';
import { useRequest } from '@/services/useRequest';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { getEmptyBasketIcon } from '@/ui/images/shopImages';
import { createStyles } from '@/ui/theme';
import { cornerRadius } from '@/ui/theme/brand';
import { Skeleton } from '@/ui/views/Skeleton';

const MESSAGE =
  BUILD_CONCEPT === 'nesterra'
    ? 'Your home is waiting for the best furniture & decor !'
    : 'The best fashion is waiting to be added in your cart !';

/** Matches links to departments and to shop-in-shop pages, whose links begin with "/sis". */
const DEPARTMENT_LINK = /\/department|\/sis/;

/** Widths of the grey shapes that are shown while the departments load. */
const SKELETON_WIDTHS = [84, 68, 124, 92];

/** Returns the banners at the top of the home page that link to a department. */
function useDepartmentBanners() {
  const { data, fetching } = useRequest(homePage, {});
  const [topSlot] = toList(data.slots);
  const [topComponent] = toList(topSlot?.components);
  const departmentBanners = toList(topComponent?.trendingBanners).filter(({ urlLink = '' }) =>
    DEPARTMENT_LINK.test(urlLink),
  );
  return { departmentBanners, isLoading: fetching && departmentBanners.length === 0 };
}

/** Content of the basket page if the basket is empty. Contains links to the departments of the shop. */
export function EmptyBasketSection() {
  const { departmentBanners, isLoading } = useDepartmentBanners();
  return (
    <View style={styles.section}>
      <RemoteImage
        source={getEmptyBasketIcon(BUILD_CONCEPT)}
        fit="contain"
        alt="Empty Basket Icon"
        style={styles.picture}
      />
      <Text style={styles.message}>{MESSAGE}</Text>
      <Text style={styles.hint}>Choose from the departments below and start shopping now</Text>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
        {isLoading &&
          SKELETON_WIDTHS.map((width) => (
            <Skeleton key={width} width={width} height={44} style={styles.skeleton} />
          ))}
        {departmentBanners.map(({ bannerTitle = '', urlLink = '' }) => (
          <Pressable
            key={bannerTitle + urlLink}
            accessibilityRole="link"
            onPress={() => navigate(addPathPrefix(urlLink, '/in/en'))}
            style={({ pressed }) => [styles.department, pressed && styles.pressed]}
          >
            <Text style={styles.name}>{bannerTitle}</Text>
          </Pressable>
        ))}
      </ScrollView>
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  section: { paddingTop: 48 },
  picture: { width: 222, height: 123, alignSelf: 'center' },
  message: { ...texts.heading, paddingTop: 24, paddingHorizontal: 32, textAlign: 'center' },
  hint: { ...texts.secondary, paddingTop: 32, paddingHorizontal: 32, textAlign: 'center' },
  // Reserves the height, so that nothing moves when the departments have loaded.
  row: { flexGrow: 1, minHeight: 76, justifyContent: 'center', gap: 12, padding: 16 },
  department: {
    minHeight: 44,
    paddingHorizontal: 16,
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: cornerRadius,
    borderColor: palette.primary.main,
  },
  skeleton: { borderRadius: cornerRadius },
  pressed: { opacity: 0.6 },
  name: texts.strong,
}));

/** The categories right below what the listing shows. */
import { Pressable, ScrollView, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { getSubcategories } from '@/features/catalogue/state/searchRecords';
import { getUnbxdSubCategories } from '@/features/search/state/facets';
import { getFilterData } from '@/features/search/state/filter';
import { getChosenValues, setChosenValues } from '@/features/search/state/filterChoices';
import { applyListingPath, formAsPath } from '@/features/search/state/listingPath';
import { navigate } from '@/services/navigation/navigation';
import { getQueryParamsFromRouterStateSelector } from '@/services/navigation/routerState';
import { AutoSizeImage } from '@/ui/images/AutoSizeImage';
import { unbxdAppendImageUrl } from '@/ui/images/renditions';
import { createStyles } from '@/ui/theme';
import { corner } from '@/ui/theme/brand';

/** Below a category most shops show pictures, in a search only one of them. */
const SHOPS_WITH_IMAGES = { c: ['auralis', 'nesterra', 'pemmi'], s: ['nesterra'], search: ['nesterra'] };
const hasWideImages = BUILD_CONCEPT === 'nesterra';
const IMAGE_PREFIX = hasWideImages
  ? '/cdn-cgi/image/h=56,w=120,q=85,fit=cover/'
  : '/cdn-cgi/image/h=210,w=210,q=85,fit=cover/';

export function SubCategories() {
  const filter = useSelector(getFilterData);
  const { page = 'search', cid } = useSelector(getQueryParamsFromRouterStateSelector);
  const parent = page === 'c' ? cid : getChosenValues(filter, 'allCategories')[0];
  const categories = getSubcategories(useSelector(getUnbxdSubCategories), parent, page);
  if (categories.length === 0) return null;

  /** A category has a listing of its own, with the same filters. A search stays the same and is narrowed. */
  const open = (key: string) => {
    if (page === 'c') navigate(formAsPath(filter).replace(/\/c\/[^?]*/, () => `/c/${key}`));
    else applyListingPath(formAsPath(setChosenValues(filter, 'allCategories', [key])));
  };
  const hasPictures = SHOPS_WITH_IMAGES[page].includes(BUILD_CONCEPT);
  const list = page === 'c' ? 'subCategoryList' : 'subCategorySearchList';
  const entry = hasPictures && page !== 'c' ? 'subCategorySearch' : list;
  return (
    // Other categories are shown from the first.
    <ScrollView
      key={parent}
      testID={`${list}_wrapper`}
      horizontal
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.row}
    >
      {categories.map(({ key, title, img }, index) => (
        <Pressable
          key={key}
          testID={`${entry}_${index}_link`}
          style={({ pressed }) => [hasPictures ? styles.tile : styles.chip, pressed && styles.pressed]}
          onPress={() => open(key)}
          accessibilityRole="link"
        >
          {hasPictures && (
            <AutoSizeImage
              testID={`${entry}_${index}_image`}
              uri={unbxdAppendImageUrl(img, IMAGE_PREFIX)}
              style={styles.picture}
              alt=""
            />
          )}
          <Text
            testID={`${entry}_${index}_${hasPictures ? 'title' : 'text'}`}
            style={hasPictures ? styles.caption : styles.title}
            numberOfLines={2}
          >
            {title}
          </Text>
        </Pressable>
      ))}
    </ScrollView>
  );
}

/** In their place while a listing is on its way. */
export function SubCategoriesSkeleton() {
  const { page = 'search' } = useSelector(getQueryParamsFromRouterStateSelector);
  const hasPictures = SHOPS_WITH_IMAGES[page].includes(BUILD_CONCEPT);
  return (
    <View style={styles.row}>
      {[1, 2, 3, 4, 5].map((place) =>
        hasPictures ? (
          <View key={place} style={styles.tile}>
            <View style={[styles.picture, styles.place]} />
            <View style={[styles.captionPlace, styles.place]} />
          </View>
        ) : (
          <View key={place} style={[styles.chipPlace, styles.place]} />
        ),
      )}
    </View>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  row: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingTop: 16 },
  tile: { width: hasWideImages ? 120 : 80, gap: 6 },
  picture: { width: hasWideImages ? 120 : 80, height: hasWideImages ? 56 : 80, borderRadius: Math.min(corner, 12) },
  caption: {
    textAlign: 'center',
    fontFamily: typography.fontFamily,
    fontSize: 12,
    lineHeight: 16,
    color: palette.text.primary,
  },
  place: { backgroundColor: palette.divider },
  captionPlace: { height: 16, borderRadius: 4 },
  chipPlace: { width: 80, height: 44, borderRadius: Math.min(corner, 22) },
  chip: {
    minHeight: 44,
    paddingHorizontal: 14,
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: Math.min(corner, 22),
    borderColor: palette.common.lightSage,
  },
  title: texts.strong,
  pressed: { opacity: 0.7 },
}));

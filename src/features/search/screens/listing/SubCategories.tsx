import { Pressable, ScrollView, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { getSubcategories } from '@/features/catalogue/state/searchRecords';
import { getSubcategoryCounts } from '@/features/search/state/facets';
import { getFilterData } from '@/features/search/state/filter';
import { getChosenValues, setChosenValues } from '@/features/search/state/filterChoices';
import { applyListingPath, buildListingPath } from '@/features/search/state/listingPath';
import { navigate } from '@/services/navigation/navigation';
import { getListingQuery } from '@/services/navigation/routerState';
import { AutoSizeImage } from '@/ui/images/AutoSizeImage';
import { addImageSizePath } from '@/ui/images/renditions';
import { createStyles } from '@/ui/theme';
import { cornerRadius } from '@/ui/theme/brand';

/**
 * Shops that show images of the subcategories, by type of listing: "c" for categories, "s" and "search" for searches.
 */
const SHOPS_WITH_IMAGES = { c: ['auralis', 'nesterra', 'pemmi'], s: ['nesterra'], search: ['nesterra'] };
const hasWideImages = BUILD_CONCEPT === 'nesterra';
const IMAGE_PREFIX = hasWideImages
  ? '/cdn-cgi/image/h=56,w=120,q=85,fit=cover/'
  : '/cdn-cgi/image/h=210,w=210,q=85,fit=cover/';

/** Links above the products that lead to the subcategories of the listing. */
export function SubCategories() {
  const filters = useSelector(getFilterData);
  const { page = 'search', cid } = useSelector(getListingQuery);
  const isCategory = page === 'c';
  const parentKey = isCategory ? cid : getChosenValues(filters, 'allCategories')[0];
  const categories = getSubcategories(useSelector(getSubcategoryCounts), parentKey, page);
  if (categories.length === 0) return null;

  /** Opens a subcategory of a category, with the same filters. In a search, filters the results by the subcategory. */
  const openSubcategory = (key: string) => {
    // A function returns the new part of the path, because `replace` gives a "$" in a text a special meaning.
    if (isCategory) navigate(buildListingPath(filters).replace(/\/c\/[^?]*/, () => `/c/${key}`));
    else applyListingPath(buildListingPath(setChosenValues(filters, 'allCategories', [key])));
  };
  const hasImages = SHOPS_WITH_IMAGES[page].includes(BUILD_CONCEPT);
  const listTestID = isCategory ? 'subCategoryList' : 'subCategorySearchList';
  const itemTestID = hasImages && !isCategory ? 'subCategorySearch' : listTestID;
  return (
    // The key makes the list start from its beginning when it shows the subcategories of another category.
    <ScrollView
      key={parentKey}
      testID={`${listTestID}_wrapper`}
      horizontal
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.row}
    >
      {categories.map(({ key, title, img }, index) => (
        <Pressable
          key={key}
          testID={`${itemTestID}_${index}_link`}
          style={({ pressed }) => [hasImages ? styles.tile : styles.chip, pressed && styles.pressed]}
          onPress={() => openSubcategory(key)}
          accessibilityRole="link"
        >
          {hasImages && (
            <AutoSizeImage
              testID={`${itemTestID}_${index}_image`}
              uri={addImageSizePath(img, IMAGE_PREFIX)}
              style={styles.image}
              alt=""
            />
          )}
          <Text
            testID={`${itemTestID}_${index}_${hasImages ? 'title' : 'text'}`}
            style={hasImages ? styles.caption : styles.title}
            numberOfLines={2}
          >
            {title}
          </Text>
        </Pressable>
      ))}
    </ScrollView>
  );
}

export function SubCategoriesSkeleton() {
  const { page = 'search' } = useSelector(getListingQuery);
  const hasImages = SHOPS_WITH_IMAGES[page].includes(BUILD_CONCEPT);
  return (
    <View style={styles.row}>
      {[1, 2, 3, 4, 5].map((key) =>
        hasImages ? (
          <View key={key} style={styles.tile}>
            <View style={[styles.image, styles.placeholder]} />
            <View style={[styles.captionPlaceholder, styles.placeholder]} />
          </View>
        ) : (
          <View key={key} style={[styles.chipPlaceholder, styles.placeholder]} />
        ),
      )}
    </View>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  row: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingTop: 16 },
  tile: { width: hasWideImages ? 120 : 80, gap: 6 },
  image: {
    width: hasWideImages ? 120 : 80,
    height: hasWideImages ? 56 : 80,
    borderRadius: Math.min(cornerRadius, 12),
  },
  caption: {
    textAlign: 'center',
    fontFamily: typography.fontFamily,
    fontSize: 12,
    lineHeight: 16,
    color: palette.text.primary,
  },
  placeholder: { backgroundColor: palette.divider },
  captionPlaceholder: { height: 16, borderRadius: 4 },
  chipPlaceholder: { width: 80, height: 44, borderRadius: Math.min(cornerRadius, 22) },
  chip: {
    minHeight: 44,
    paddingHorizontal: 14,
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: Math.min(cornerRadius, 22),
    borderColor: palette.common.lightSage,
  },
  title: texts.strong,
  pressed: { opacity: 0.7 },
}));

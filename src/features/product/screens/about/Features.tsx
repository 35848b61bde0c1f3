import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { toList } from '@/services/records';
import { AutoSizeImage } from '@/ui/images/AutoSizeImage';
import { createStyles } from '@/ui/theme';
import { getProductPageResponse } from '../../state/productPage';

/** Long descriptions of the product's features, each with an image. */
export function ProductFeatures() {
  const { featureModule } = useSelector(getProductPageResponse).data;
  return toList(featureModule).map(({ code, title, description, images }, index) => (
    <View key={code ?? index} testID="pdp_details_nq_features_main_container">
      <View testID="pdp_details_nq_features_text_section" style={styles.text}>
        <Text testID="pdp_details_nq_features_title" style={styles.title}>
          {title}
        </Text>
        <Text testID="pdp_details_nq_features_description" style={styles.description}>
          {description}
        </Text>
      </View>
      <AutoSizeImage
        uri={images?.[0]?.value?.url}
        testID="pdp_details_nq_features_image"
        style={styles.image}
      />
    </View>
  ));
}

const styles = createStyles(({ palette, typography }) => ({
  text: { padding: 16, gap: 4 },
  title: { fontFamily: typography.fontFamilySemibold, fontSize: 16, color: palette.common.mediumGrey },
  description: {
    fontFamily: typography.fontFamily,
    fontSize: 14,
    lineHeight: 21,
    color: palette.common.mediumGrey,
  },
  image: { width: '100%' },
}));

/** Names under which the web shop uses this code. */
export { ProductFeatures as NqFeatureSection };

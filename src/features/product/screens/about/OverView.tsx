/** What the product is: its description, and its facts as a table or as points. */
import { lazy, Suspense } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { toList } from '@/services/records';
import { createStyles } from '@/ui/theme';
import { DelayedSpinner } from '@/ui/views/Spinner';
import type { ProductData } from '../../state/productData';
import { productLabels } from '../../state/productLabels';
import { productPageResponse } from '../../state/productPage';

const RichText = lazy(() => import('@/ui/views/RichText'));

const ID = 'pdp_details_overview_modal';

type Group = NonNullable<NonNullable<ProductData['keyBenefitsDetails']>['featureDetails']>[number];

const Facts = ({ name, overviewDetail }: Group) =>
  !!overviewDetail?.length && (
    <View>
      <Text testID={`${ID}_keyBenefitDetail_title_name`} style={styles.heading}>
        {name}
      </Text>
      {overviewDetail.map(({ key, value }, at) => (
        <View key={`${key}${at}`} style={[styles.fact, at % 2 === 0 && styles.shaded]}>
          <Text testID={`${ID}_keyBenefitDetail_detail_leftText`} style={[styles.text, styles.name]}>
            {key}
          </Text>
          <Text testID={`${ID}_keyBenefitDetail_detail_rightText`} style={[styles.text, styles.value]}>
            {value}
          </Text>
        </View>
      ))}
    </View>
  );

export function OverView() {
  const { summary, disclaimer, keyBenefitsDetails, keyBenefits } = useSelector(productPageResponse).data;
  const groups = toList(keyBenefitsDetails?.featureDetails);
  return (
    <View testID={`${ID}_content_container`} style={styles.page}>
      {!!summary && (
        <View testID={`${ID}_summary_container`}>
          <Suspense fallback={<DelayedSpinner />}>
            <RichText html={summary} />
          </Suspense>
        </View>
      )}
      {disclaimer && (
        <View testID={`${ID}_disclaimer_container`}>
          <Text testID={`${ID}_disclaimer_heading`} style={styles.heading}>
            {productLabels.disclaimer}
          </Text>
          <Text testID={`${ID}_disclaimer_content`} style={styles.text}>
            {disclaimer}
          </Text>
        </View>
      )}
      {groups.length > 0 ? (
        <View testID={`${ID}_keyBenefitDetail_container`} style={styles.groups}>
          {groups.map((group, at) => (
            <Facts key={group.name ?? at} {...group} />
          ))}
        </View>
      ) : (
        <View testID={`${ID}_keyBenefitDetail_old_view_list_container`}>
          <Text testID={`${ID}_keyBenefitDetail_old_view_title`} style={styles.heading}>
            {productLabels.header}
          </Text>
          {toList(keyBenefits).map((benefit, at) => (
            <Text
              key={`${benefit}${at}`}
              testID={`${ID}_keyBenefitDetail_old_view_list_text`}
              style={styles.text}
            >{`•  ${benefit}`}</Text>
          ))}
        </View>
      )}
    </View>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  page: { padding: 16, gap: 16 },
  groups: { gap: 16 },
  heading: {
    fontFamily: typography.fontFamilySemibold,
    fontSize: 16,
    lineHeight: 32,
    color: palette.text.primary,
  },
  text: { fontFamily: typography.fontFamily, fontSize: 14, lineHeight: 21, color: palette.text.primary },
  fact: { flexDirection: 'row', gap: 8, padding: 12, borderWidth: 1, borderColor: palette.divider },
  shaded: { backgroundColor: palette.background.gray },
  name: { width: '40%' },
  value: { flex: 1 },
}));

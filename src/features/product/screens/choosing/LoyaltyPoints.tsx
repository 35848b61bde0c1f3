/** Shows how many loyalty points a purchase earns. A tap explains what they are. */
import { Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { ExplanationButton } from '@/ui/views/ExplanationButton';
import { HelpIcon } from '@/ui/views/HelpIcon';
import { Icon } from '@/ui/views/Icon';
import { productLabels } from '../../state/productLabels';

const {
  earn,
  point,
  points: pointsLabel,
  KVZTooltipTitle: explanationTitle,
  KVZTooltipText: explanationText,
} = productLabels;

const PointsExplanation = () => (
  <>
    <Text testID="pdp_details_kvz_points_modal_title" style={styles.title}>
      {explanationTitle}
    </Text>
    <Text testID="pdp_details_kvz_points_modal_description" style={styles.description}>
      {explanationText}
    </Text>
  </>
);

export const LoyaltyPoints = ({ points }: { points: number }) => (
  <View testID="pdp_details_kvz_points_container">
    <ExplanationButton
      label={explanationTitle}
      explanation={<PointsExplanation />}
      style={styles.line}
      testID="pdp_details_kvz_points_text_touchable"
      explanationTestID="pdp_details_kvz_points_modal"
    >
      <Icon name="star" size={16} testID="pdp_details_kvz_points_image" />
      <Text testID="pdp_details_kvz_points_text" style={styles.text}>
        {`${earn} ${points} ${points === 1 ? point : pointsLabel}`}
      </Text>
      <HelpIcon testID="basket_expand_content_with_question_mark_symbol" />
    </ExplanationButton>
  </View>
);

const styles = createStyles(({ texts }) => ({
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  text: { ...texts.secondary, fontSize: 13 },
  title: texts.title,
  description: texts.body,
}));

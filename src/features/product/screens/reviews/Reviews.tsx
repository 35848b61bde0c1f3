/** Row of the product page that shows the average rating. A tap opens a page with all reviews. */
import { ScrollView, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { Icon } from '@/ui/views/Icon';
import {
  closeDetailsDialog,
  getDetailsDialog,
  getReviewModal,
  hideReviewModal,
  openReviewDialog,
  showReviewModal,
} from '../../state/productDialogs';
import { getProductPageResponse } from '../../state/productPage';
import { reviewDataRequest, reviewRequestInit } from '../../state/reviews';
import { DetailsPage } from '../DetailsPage';
import { InfoRow } from '../InfoRow';
import { ReviewsContent } from './ReviewsContent';
import { StarRating } from './StarRating';

const hasTabbedDialog = BUILD_CONCEPT === 'nesterra';

export const formatReviewCount = (count = 0) =>
  count > 0 ? `${count} ${count > 1 ? 'Reviews' : 'Review'}` : '';

const ThankYou = () => (
  <View testID="pdp_reivew_center_text" style={styles.thankYou}>
    <View style={styles.line}>
      <Icon name="tick" size={20} color={statusColors.good} testID="pdp_reivew_tick_icon" />
      <Text testID="pdp_reivew_tq_text" style={styles.title}>
        Thank you
      </Text>
    </View>
    <AnnouncedText testID="pdp_reivew_success_text" style={styles.text}>
      Yay! Your review has been submitted successfully. It is under moderation and will be published soon.
    </AnnouncedText>
  </View>
);

export function Reviews() {
  const dispatch = useDispatch();
  const { averageRating = 0, numberOfReviews, baseProduct = '' } = useSelector(getProductPageResponse).data;
  const { show } = useSelector(getReviewModal);
  const { showThankMsg } = useSelector(getDetailsDialog).data;

  const openDialog = () => {
    // Removes the thank-you message for the shopper's last review.
    dispatch(closeDetailsDialog());
    dispatch(hasTabbedDialog ? openReviewDialog() : showReviewModal());
    dispatch(reviewRequestInit({ productCode: baseProduct }));
    dispatch(reviewDataRequest({ productCode: baseProduct }));
  };
  return (
    <>
      <InfoRow
        title="Reviews"
        onPress={openDialog}
        testID="reviews_touchable_item"
        titleTestID="reviews_title_overview"
        arrowTestID="reviews_arrow_in_overview"
      >
        <StarRating rating={averageRating} size={16} />
        <Text testID="pdp_review_count" style={styles.text} numberOfLines={1}>
          {formatReviewCount(numberOfReviews)}
        </Text>
      </InfoRow>
      {showThankMsg && <ThankYou />}
      {show && (
        <DetailsPage
          title="Reviews"
          onClose={() => dispatch(hideReviewModal())}
          testID="pdp_reivew_modal_component"
          closeTestID="review-close"
          closeIconTestID="pdp_details_review_modal_close_icon_image"
          titleTestID="pdp_details_review_modal_container_heading"
        >
          <ScrollView testID="pdp_reivew_fetching_pdp_scrolling" keyboardShouldPersistTaps="handled">
            <ReviewsContent />
          </ScrollView>
        </DetailsPage>
      )}
    </>
  );
}

const styles = createStyles(({ texts }) => ({
  text: texts.body,
  thankYou: { padding: 16, gap: 8 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: texts.title,
}));

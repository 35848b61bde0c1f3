import { View } from 'react-native';
import { createStyles, theme } from '@/ui/theme';
import { Icon } from '@/ui/views/Icon';

export const { sapphire: filledStarColor = '#FAA619' } = theme.palette.text;
export const { lightSage: emptyStarColor = '#C8C9C6' } = theme.palette.common;

/**
 * Filled part of the width of half a star. It is slightly more than a half. Otherwise the star would look less than
 * half full, because its points are thin.
 */
const HALF_STAR_FRACTION = 0.55;

/** Returns which part of a star's width is filled. */
const getFilledFraction = (rating: number, star: number) => {
  if (rating >= star) return 1;
  return rating >= star - 0.5 ? HALF_STAR_FRACTION : 0;
};

export const StarRating = ({ rating = 0, size = 20 }: { rating?: number; size?: number }) => (
  <View
    testID="star_rating_container"
    accessible
    accessibilityRole="image"
    accessibilityLabel={`${rating} out of 5 stars`}
    style={styles.row}
  >
    {[1, 2, 3, 4, 5].map((star) => (
      <View key={star} testID="star_rating_item" style={{ width: size, height: size }}>
        <Icon name="star-filled" size={size} color={emptyStarColor} testID="star_rating_unfilled_icon" />
        <View style={[styles.lit, { width: size * getFilledFraction(rating, star) }]}>
          <Icon name="star-filled" size={size} color={filledStarColor} testID="star_rating_filled_icon" />
        </View>
      </View>
    ))}
  </View>
);

/** Shows `noOfStars` stars. They are grey if no review has this rating. */
export const RatingSummaryStars = ({ noOfStars = 0, reviewCount = 0, size = 20 }) => (
  <View
    accessible
    accessibilityRole="image"
    accessibilityLabel={`${noOfStars} out of 5 stars`}
    style={styles.right}
  >
    {Array.from({ length: noOfStars }, (_, index) => (
      <Icon
        key={index}
        name="star-filled"
        size={size}
        color={reviewCount > 0 ? filledStarColor : emptyStarColor}
      />
    ))}
  </View>
);

const styles = createStyles(() => ({
  row: { flexDirection: 'row', gap: 4 },
  right: { flexDirection: 'row', justifyContent: 'flex-end' },
  lit: { position: 'absolute', top: 0, bottom: 0, left: 0, overflow: 'hidden' },
}));

/** Names under which the web shop uses this code. */
export { RatingSummaryStars as StarDisplay };

/** Button and form for writing a review. The form only closes after the backend has accepted the review. */
import { useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import { useSelector, useStore } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { AlertManager, TOAST_TYPE } from '@/services/alerts/alertManager';
import { isIOS } from '@/services/apiUtils';
import { reportAnalyticsEvent } from '@/services/reports';
import { toggleSignUp } from '@/services/session/signInOverlay';
import { useIsSignedIn } from '@/services/session/useIsSignedIn';
import { getUserInfo } from '@/services/session/user';
import { useSubmit } from '@/services/useRequest';
import type { RootState } from '@/shell/store/reducers';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { Button } from '@/ui/views/Button';
import { Icon } from '@/ui/views/Icon';
import { OverlayScrollView } from '@/ui/views/OverlayScrollView';
import { ResponsivePair } from '@/ui/views/ResponsivePair';
import { TextField } from '@/ui/views/TextField';
import { closeReviewDialog, hideReviewModal } from '../../state/productDialogs';
import { getProductPageResponse } from '../../state/productPage';
import { newReview, REVIEW_FAILED_MESSAGE } from '../../state/reviews';
import { DetailsPage } from '../DetailsPage';
import { emptyStarColor, filledStarColor } from './StarRating';

const hasTabbedDialog = BUILD_CONCEPT === 'nesterra';
const ratingMsg = ['Meh', 'Okay', 'Good', 'Fab', 'Awesome'];
const MISSING_FIELD_MESSAGES = {
  reviewRating: 'Please rate this product',
  reviewTitle: "Don't forget the title",
  reviewContain: 'Please write a review',
};
type Field = keyof typeof MISSING_FIELD_MESSAGES;
const FIELDS = Object.keys(MISSING_FIELD_MESSAGES) as Field[];

const reportReviewClick = (productName: string, eventAction: string) =>
  void reportAnalyticsEvent({ eventAction, eventLabel: productName, productName }, 'Review');

function RatingInput({
  rating,
  error,
  onRate,
}: {
  rating: string;
  error?: string;
  onRate: (rating: string) => void;
}) {
  return (
    <View>
      <View style={styles.stars} accessibilityRole="radiogroup">
        {ratingMsg.map((ratingLabel, index) => (
          <Pressable
            key={ratingLabel}
            accessibilityRole="radio"
            accessibilityLabel={`${index + 1}, ${ratingLabel}`}
            aria-checked={Number(rating) === index + 1}
            onPress={() => onRate(String(index + 1))}
            style={styles.star}
          >
            <Icon
              name="star-filled"
              size={28}
              color={index < Number(rating) ? filledStarColor : emptyStarColor}
            />
          </Pressable>
        ))}
        <Text style={styles.ratingLabel}>{ratingMsg[Number(rating) - 1]}</Text>
      </View>
      {error && <AnnouncedText style={styles.error}>{error}</AnnouncedText>}
    </View>
  );
}

function WriteReviewForm({ onSent, onCancel }: { onSent: () => void; onCancel: () => void }) {
  const { dispatch, getState } = useStore<RootState>();
  const { name = '', images } = useSelector(getProductPageResponse).data;
  const [values, setValues] = useState({ reviewRating: '', reviewTitle: '', reviewContain: '' });
  const [missingFields, setMissingFields] = useState<readonly Field[]>([]);
  const { fetching, send } = useSubmit(newReview, ({ error }) => {
    if (error) return;
    onSent();
    dispatch(hideReviewModal());
    dispatch(closeReviewDialog({ showThankMsg: true }));
    reportReviewClick(name, 'submit clicked');
  });

  const handleChange = (field: Field) => (text: string) => {
    setValues({ ...values, [field]: text });
    setMissingFields(missingFields.filter((missing) => missing !== field));
  };
  const submit = () => {
    const emptyFields = FIELDS.filter((field) => !values[field]);
    setMissingFields(emptyFields);
    if (emptyFields.length > 0) return;
    const { customerPK, firstName = '', lastName = '' } = getUserInfo(getState());
    const { baseProduct = '' } = getProductPageResponse(getState()).data;
    // If the shopper's account data is missing, the review would have no author.
    if (!customerPK) {
      AlertManager.showToast({ type: TOAST_TYPE.ERROR, message: REVIEW_FAILED_MESSAGE });
      return;
    }
    // Hides the error message of an earlier attempt.
    AlertManager.hide();
    send({ ...values, productCode: baseProduct, alias: `${firstName} ${lastName}` });
  };
  const getFieldError = (field: Field) =>
    missingFields.includes(field) ? MISSING_FIELD_MESSAGES[field] : undefined;
  const image = images?.[0]?.url;
  return (
    <View style={styles.form}>
      <View style={styles.product}>
        {image && <RemoteImage source={image} style={styles.image} />}
        <View style={styles.productText}>
          <Text style={styles.name} numberOfLines={2}>
            {name}
          </Text>
          <Text style={styles.label}>Your Rating ?</Text>
        </View>
      </View>
      <RatingInput
        rating={values.reviewRating}
        error={getFieldError('reviewRating')}
        onRate={handleChange('reviewRating')}
      />
      <Text style={styles.label}>Share your experience</Text>
      <TextField
        label="Write your review..."
        value={values.reviewContain}
        onChangeText={handleChange('reviewContain')}
        error={getFieldError('reviewContain')}
        multiline
      />
      <Text style={styles.label}>Give it a Title</Text>
      <TextField
        label="Enter a title"
        value={values.reviewTitle}
        onChangeText={handleChange('reviewTitle')}
        error={getFieldError('reviewTitle')}
      />
      <ResponsivePair>
        <Button outlined label="CANCEL" onPress={onCancel} />
        <Button label="SAVE" busy={fetching} onPress={submit} />
      </ResponsivePair>
    </View>
  );
}

export function WriteReviewDialog() {
  const { dispatch } = useStore<RootState>();
  const { name = '' } = useSelector(getProductPageResponse).data;
  const signedIn = useIsSignedIn();
  const [isOpen, setOpen] = useState(false);

  const open = () => {
    if (signedIn) return setOpen(true);
    // On iOS, the reviews must close before the sign-in can open. After the sign-in, they open again.
    if (isIOS()) dispatch(hasTabbedDialog ? closeReviewDialog() : hideReviewModal());
    dispatch(toggleSignUp({ from: 'PDP reviews' }));
  };
  const cancel = () => {
    setOpen(false);
    reportReviewClick(name, 'cancel clicked');
  };
  return (
    <>
      <Button
        outlined
        label="WRITE A REVIEW"
        onPress={open}
        testID="write_review_close_button"
        labelTestID="write_review_write_text"
      />
      {isOpen && (
        <DetailsPage
          title="Write a review"
          onClose={cancel}
          testID="write_review_model_container"
          closeTestID="write_review_model_close_btn"
          titleTestID="write_review_model_header_title_text"
        >
          <OverlayScrollView testID="write_review_model_scroll_view">
            <WriteReviewForm onSent={() => setOpen(false)} onCancel={cancel} />
          </OverlayScrollView>
        </DetailsPage>
      )}
    </>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  form: { padding: 16, gap: 16 },
  product: { flexDirection: 'row', gap: 12 },
  image: { width: 75, height: 75, borderRadius: 4 },
  productText: { flex: 1, justifyContent: 'space-between' },
  name: { fontFamily: typography.fontFamilySemibold, fontSize: 15, color: palette.text.primary },
  label: { fontFamily: typography.fontFamilyMedium, fontSize: 14, color: palette.text.primary },
  stars: { flexDirection: 'row', alignItems: 'center' },
  star: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  ratingLabel: {
    marginLeft: 8,
    ...texts.strong,
  },
  error: texts.error,
}));

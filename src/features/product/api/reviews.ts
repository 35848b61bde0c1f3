import { sendBackendRequest } from '@/services/http';
import type { NewReview, ReviewsAnswer } from '../state/reviews';

type Credentials = { token: string };

const getReviewsPath = (productCode: string) => ['products', productCode, 'reviews'];

export const reviewApi = ({ productCode }: { productCode: string }, { token }: Credentials) =>
  sendBackendRequest<ReviewsAnswer>({
    path: getReviewsPath(productCode),
    query: { productcode: productCode },
    token,
  });

export const sendReview = (
  { productCode, reviewRating, reviewTitle, reviewContain: reviewText, alias = 'new user' }: NewReview,
  { token }: Credentials,
) =>
  sendBackendRequest<unknown>({
    method: 'POST',
    path: getReviewsPath(productCode),
    query: { rating: reviewRating, alias, comment: reviewText, headline: reviewTitle },
    token,
    textAllowed: true,
  });

export const reviewUsefullApi = (
  { reviewId, useful }: { reviewId: string; useful: boolean },
  { token }: Credentials,
) =>
  sendBackendRequest<unknown>({
    method: 'POST',
    path: ['products', 'updateReviewUsefullness'],
    query: { reviewId, useful },
    token,
    textAllowed: true,
  });

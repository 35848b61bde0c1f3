import { sendBackendRequest } from '@/services/http';
import type { NewReview, ReviewsResponse } from '../state/reviews';

type Credentials = { token: string };

const getReviewsPath = (productCode: string) => ['products', productCode, 'reviews'];

export const fetchReviews = ({ productCode }: { productCode: string }, { token }: Credentials) =>
  sendBackendRequest<ReviewsResponse>({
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

export const sendReviewVote = (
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

/** Names under which the web shop uses this code. */
export { fetchReviews as reviewApi, sendReviewVote as reviewUsefullApi };

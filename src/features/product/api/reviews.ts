import { commerceRequest } from '@/services/http';
import type { NewReview, ReviewsAnswer } from '../state/reviews';

type Asking = { token: string };

const reviewsOf = (productCode: string) => ['products', productCode, 'reviews'];

export const reviewApi = ({ productCode }: { productCode: string }, { token }: Asking) =>
  commerceRequest<ReviewsAnswer>({
    path: reviewsOf(productCode),
    query: { productcode: productCode },
    token,
  });

export const writeReviewApi = (
  { productCode, reviewRating, reviewTitle, reviewContain, alias = 'new user' }: NewReview,
  { token }: Asking,
) =>
  commerceRequest<unknown>({
    method: 'POST',
    path: reviewsOf(productCode),
    query: { rating: reviewRating, alias, comment: reviewContain, headline: reviewTitle },
    token,
    textAllowed: true,
  });

export const reviewUsefullApi = (
  { reviewId, useful }: { reviewId: string; useful: boolean },
  { token }: Asking,
) =>
  commerceRequest<unknown>({
    method: 'POST',
    path: ['products', 'updateReviewUsefullness'],
    query: { reviewId, useful },
    token,
    textAllowed: true,
  });

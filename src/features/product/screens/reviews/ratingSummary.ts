import type { ReviewRecord } from '../../state/reviews';

const STARS = [5, 4, 3, 2, 1];

/** What the reviews come to. Only whole stars count. */
export function ratingSummary(reviews: readonly ReviewRecord[]) {
  const ratings = reviews.map(({ rating = 0 }) => rating).filter((rating) => STARS.includes(rating));
  const sum = ratings.reduce((total, rating) => total + rating, 0);
  return {
    average: sum ? (sum / ratings.length).toPrecision(2) : '0',
    rows: STARS.map((stars) => ({ stars, count: ratings.filter((rating) => rating === stars).length })),
  };
}

const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

/** "05 Mar 2024"; nothing for what is no date. */
export function formatDate(text = '') {
  const date = new Date(text);
  if (Number.isNaN(date.getTime())) return '';
  return `${String(date.getDate()).padStart(2, '0')} ${MONTHS[date.getMonth()]} ${date.getFullYear()}`;
}

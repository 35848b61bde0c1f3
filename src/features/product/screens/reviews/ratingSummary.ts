import type { ReviewRecord } from '../../state/reviews';

const STARS = [5, 4, 3, 2, 1];

/**
 * Returns the average rating, and the number of reviews with five stars, four stars and so on. Ignores ratings that
 * aren't 1 to 5 whole stars.
 */
export function getRatingSummary(reviews: readonly ReviewRecord[]) {
  const ratings = reviews.map(({ rating = 0 }) => rating).filter((rating) => STARS.includes(rating));
  const sum = ratings.reduce((total, rating) => total + rating, 0);
  return {
    average: sum ? (sum / ratings.length).toPrecision(2) : '0',
    rows: STARS.map((stars) => ({ stars, count: ratings.filter((rating) => rating === stars).length })),
  };
}

const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

/** Formats a date, for example as "05 Mar 2024". Returns an empty text if the date is invalid. */
export function formatDate(text = '') {
  const date = new Date(text);
  if (Number.isNaN(date.getTime())) return '';
  return `${String(date.getDate()).padStart(2, '0')} ${MONTHS[date.getMonth()]} ${date.getFullYear()}`;
}

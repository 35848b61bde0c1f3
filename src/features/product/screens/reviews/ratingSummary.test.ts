import { formatDate, getRatingSummary } from './ratingSummary';

const rated = (...ratings: (number | string)[]) => ratings.map((rating) => ({ rating: rating as number }));

test.each([
  [rated(5, 4, 4), '4.3', [1, 2, 0, 0, 0]],
  [rated(4, 4, 4, 5), '4.3', [1, 3, 0, 0, 0]],
  [rated(1), '1.0', [0, 0, 0, 0, 1]],
  [rated(0, 4.5, '4'), '0', [0, 0, 0, 0, 0]],
  [[], '0', [0, 0, 0, 0, 0]],
])('the reviews %j have an average of %s', (reviews, average, counts) => {
  const summary = getRatingSummary(reviews);
  expect(summary.average).toBe(average);
  expect(summary.rows.map(({ count }) => count)).toEqual(counts);
});

test.each([
  ['2024-03-05T12:00:00', '05 Mar 2024'],
  ['soon', ''],
  [undefined, ''],
])('the date %s is formatted as "%s"', (date, text) => {
  expect(formatDate(date)).toBe(text);
});

import { formatDate, getRatingSummary } from './ratingSummary';

const rated = (...ratings: (number | string)[]) => ratings.map((rating) => ({ rating: rating as number }));

test.each([
  ['is rounded down to one decimal', rated(5, 4, 4), '4.3', [1, 2, 0, 0, 0]],
  ['is rounded up to one decimal', rated(4, 4, 4, 5), '4.3', [1, 3, 0, 0, 0]],
  ['has one decimal even if it is a whole number', rated(1), '1.0', [0, 0, 0, 0, 1]],
  ["ignores ratings that aren't 1 to 5 whole stars", rated(0, 4.5, '4'), '0', [0, 0, 0, 0, 0]],
  ['is 0 without reviews', [], '0', [0, 0, 0, 0, 0]],
])('the average rating %s', (_, reviews, average, counts) => {
  const summary = getRatingSummary(reviews);
  expect(summary.average).toBe(average);
  expect(summary.rows.map(({ count }) => count)).toEqual(counts);
});

test.each([
  ['a date is formatted with the name of the month', '05 Mar 2024', '2024-03-05T12:00:00'],
  ['an invalid date becomes an empty text', '', 'soon'],
  ['a missing date becomes an empty text', '', undefined],
])('%s', (_, text, date) => {
  expect(formatDate(date)).toBe(text);
});

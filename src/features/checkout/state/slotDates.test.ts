import { formatLongDate } from './slotDates';

test.each([
  ['Sat Feb 01 2025', '1st February 2025'],
  ['Sat Jan 11 2025', '11th January 2025'],
  ['Wed Jan 22 00:00:00 2025', '22nd January 2025'],
  ['2025-01-23T12:00:00', '23rd January 2025'],
  ['soon', ''],
])('the date "%s" is formatted as "%s"', (date, text) => {
  expect(formatLongDate(date)).toBe(text);
});

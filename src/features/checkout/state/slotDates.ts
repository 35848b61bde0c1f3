/** Formats the delivery dates that the backend sends. */

const MONTHS = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
];
const SHORT_MONTHS = MONTHS.map((month) => month.slice(0, 3));
const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];

/**
 * Parses "Sat Jan 25 2025" or "Sat Jan 25 00:00:00 2025". Returns undefined for other formats. `new Date(text)` can't
 * be used for these two, because phones understand fewer formats than browsers.
 */
function parseDateInWords(text: string) {
  // Without a time, the year is the fourth part: "Sat Jan 25 2025".
  const [_weekday, month = '', day = '', timeOrYear = '', yearAfterTime] = text.split(' ');
  if (!timeOrYear || !SHORT_MONTHS.includes(month)) return undefined;
  const year = yearAfterTime ?? timeOrYear;
  const date = new Date(Number.parseInt(year, 10), SHORT_MONTHS.indexOf(month), Number.parseInt(day, 10));
  return Number.isNaN(date.getTime()) ? undefined : date;
}

/** Returns the parts of a date, or undefined if the text isn't a date. */
function parseDateParts(text: string) {
  const date = parseDateInWords(text) ?? new Date(text);
  if (!text || Number.isNaN(date.getTime())) return undefined;
  return {
    day: date.getDate(),
    month: SHORT_MONTHS[date.getMonth()] ?? '',
    monthNumber: date.getMonth() + 1,
    year: date.getFullYear(),
    weekday: WEEKDAYS[date.getDay()] ?? '',
  };
}

/** Formats a date like "25 Jan Sat". */
export function getDeliverySlotDateLabel(date = '') {
  const parts = parseDateParts(date);
  return parts ? `${parts.day} ${parts.month} ${parts.weekday}` : '';
}

/**
 * Formats a date and a slot like "25 Jan (sat) between 9:00 am and 1:00 pm". Assumes that each slot begins in the morning
 * and ends at noon or later, because its times contain no "am" or "pm".
 */
export function getSelectedDeliverySlotMessage(
  date = '',
  { startTime = '', endTime = '' }: { startTime?: string; endTime?: string } = {},
) {
  const parts = parseDateParts(date);
  if (!parts) return '';
  const day = `${parts.day} ${parts.month} (${parts.weekday.toLowerCase()})`;
  return `${day} between ${startTime} am and ${endTime} pm`;
}

const ORDINALS = ['th', 'st', 'nd', 'rd'];

/** Formats a date like "25th January 2025". */
export function formatLongDate(date = '') {
  const parts = parseDateParts(date);
  if (!parts) return '';
  const { day, monthNumber, year } = parts;
  const ordinal = (Math.floor(day / 10) !== 1 && ORDINALS[day % 10]) || 'th';
  return `${day}${ordinal} ${MONTHS[monthNumber - 1]} ${year}`;
}

/** Formats a date like "25/1/2025". With a `format`, uses hyphens as the backend expects them: "25-1-2025". */
export function formatNumericDate(date = '', format?: 'DD-MM-YYYY') {
  const parts = parseDateParts(date);
  return parts ? [parts.day, parts.monthNumber, parts.year].join(format ? '-' : '/') : '';
}

/** Names under which the web shop uses this code. */
export { formatLongDate as formatDate, formatNumericDate as getDeliverySlotDateWithFormat };

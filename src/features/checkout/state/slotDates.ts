/** How the services name a day of delivery, and how the shopper reads it. */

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

/** "Sat Jan 25 2025", some with a time before the year. A phone's own reading knows fewer forms than a browser's. */
function parseDate(text: string) {
  const [, month = '', day = '', fourth = '', fifth = fourth] = text.split(' ');
  const isInWords = fourth && SHORT_MONTHS.includes(month);
  const inWords = new Date(
    Number.parseInt(fifth, 10),
    isInWords ? SHORT_MONTHS.indexOf(month) : Number.NaN,
    Number.parseInt(day, 10),
  );
  const date = Number.isNaN(inWords.getTime()) ? new Date(text) : inWords;
  if (!text || Number.isNaN(date.getTime())) return undefined;
  return {
    day: date.getDate(),
    month: SHORT_MONTHS[date.getMonth()] ?? '',
    monthNumber: date.getMonth() + 1,
    year: date.getFullYear(),
    weekday: WEEKDAYS[date.getDay()] ?? '',
  };
}

/** "25 Jan Sat". */
export function getDeliverySlotDateLabel(date = '') {
  const parts = parseDate(date);
  return parts ? `${parts.day} ${parts.month} ${parts.weekday}` : '';
}

export function getSelectedDeliverySlotMessage(
  date = '',
  { startTime = '', endTime = '' }: { startTime?: string; endTime?: string } = {},
) {
  const parts = parseDate(date);
  if (!parts) return '';
  const day = `${parts.day} ${parts.month} (${parts.weekday.toLowerCase()})`;
  return `${day} between ${startTime} am and ${endTime} pm`;
}

const ORDINALS = ['th', 'st', 'nd', 'rd'];

/** "25th January 2025". */
export function formatDate(date = '') {
  const parts = parseDate(date);
  if (!parts) return '';
  const { day, monthNumber, year } = parts;
  const ordinal = (Math.floor(day / 10) !== 1 && ORDINALS[day % 10]) || 'th';
  return `${day}${ordinal} ${MONTHS[monthNumber - 1]} ${year}`;
}

/** "25/1/2025", or as the services want it back. */
export function getDeliverySlotDateWithFormat(date = '', format?: 'DD-MM-YYYY') {
  const parts = parseDate(date);
  return parts ? [parts.day, parts.monthNumber, parts.year].join(format ? '-' : '/') : '';
}

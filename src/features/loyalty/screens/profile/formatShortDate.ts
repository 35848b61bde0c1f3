const toTwoDigits = (value: number) => String(value).padStart(2, '0');

/** Formats a date as DD/MM/YYYY. Returns the text unchanged if it isn't a date. */
export function formatShortDate(text = '') {
  const date = new Date(text);
  if (Number.isNaN(date.getTime())) return text;
  return [toTwoDigits(date.getDate()), toTwoDigits(date.getMonth() + 1), date.getFullYear()].join('/');
}

/** Names under which the web shop uses this code. */
export { formatShortDate as formatDate };

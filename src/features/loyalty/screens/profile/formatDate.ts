const toTwoDigits = (part: number) => String(part).padStart(2, '0');

/** DD/MM/YYYY. What is no date stays as the services wrote it. */
export function formatDate(text = '') {
  const date = new Date(text);
  if (Number.isNaN(date.getTime())) return text;
  return [toTwoDigits(date.getDate()), toTwoDigits(date.getMonth() + 1), date.getFullYear()].join('/');
}

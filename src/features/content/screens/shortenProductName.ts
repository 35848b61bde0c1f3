const MAX_LENGTH = 35;

/** A product's name for narrow places, with what its first brackets say of it. */
export function shortenProductName(name = '') {
  const [start = '', detail] = name.split('(');
  return (
    (start.length > MAX_LENGTH ? `${start.slice(0, MAX_LENGTH)}...` : start) +
    (detail === undefined ? '' : `(${detail}`)
  );
}

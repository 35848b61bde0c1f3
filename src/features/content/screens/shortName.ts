const LONGEST = 35;

/** A product's name for narrow places, with what its first brackets say of it. */
export function shortName(name = '') {
  const [start = '', detail] = name.split('(');
  return (
    (start.length > LONGEST ? `${start.slice(0, LONGEST)}...` : start) +
    (detail === undefined ? '' : `(${detail}`)
  );
}

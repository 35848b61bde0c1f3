const MAX_LENGTH = 35;

/** Shortens a product's name, but keeps the text in the first brackets, which is usually the colour. */
export function shortenProductName(fullName = '') {
  const [name = '', detail] = fullName.split('(');
  const shortName = name.length > MAX_LENGTH ? `${name.slice(0, MAX_LENGTH)}...` : name;
  return detail === undefined ? shortName : `${shortName}(${detail}`;
}

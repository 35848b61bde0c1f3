import { shortenProductName } from './shortenProductName';

const LONG = 'Quilted cotton jacket with two pocke';

test.each([
  ['a name of 35 characters stays as it is', LONG.slice(0, 35), LONG.slice(0, 35)],
  [
    'a longer name is cut off, but its first brackets stay',
    `${LONG}ts (Red) (M)`,
    `${LONG.slice(0, 35)}...(Red) `,
  ],
  ['a short name with brackets stays as it is', 'Sneakers (Off White)', 'Sneakers (Off White)'],
  ['a missing name becomes an empty text', undefined, ''],
])('%s', (_, name, shortName) => expect(shortenProductName(name)).toBe(shortName));

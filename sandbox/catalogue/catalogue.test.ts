import { sandbox } from '../app';
import { catalogue, search } from '.';

test.each([
  ['kurta', /kurt/i],
  ['Nooravi', /./],
  ['tshirts', /T-Shirt/],
  ['black jeans', /jeans/i],
])('a search for %j finds products', (text, name) => {
  const found = search('auralis', text);
  expect(found.length).toBeGreaterThan(2);
  for (const product of found) expect(product.name).toMatch(name);
});

test('a word that no product has finds nothing', () => expect(search('auralis', 'black zebra')).toEqual([]));

test('every product of every shop has its pictures', async () => {
  const pictures = new Set(
    Object.values(catalogue).flatMap(({ products }) => products.map((one) => one.pictures[0])),
  );
  for (const picture of pictures) {
    const answer = await sandbox.request(picture?.replace('https:/', '') ?? '');
    expect([picture, answer.headers.get('Content-Type')]).toEqual([picture, 'image/svg+xml']);
  }
});

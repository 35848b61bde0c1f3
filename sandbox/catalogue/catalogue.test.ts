import { sandbox } from '../app';
import { shops } from '../shops';
import { branch, catalogue, productsIn } from '.';
import { campaigns } from './campaigns';
import { ORDERS } from './listing';
import { search } from './search';

test.each([
  ['kurta', /kurt/i],
  ['Nooravi', /./],
  ['tshirts', /T-Shirt/],
  ['blue jeans', /jeans/i],
  ['kutra', /kurt/i],
  ['साड़ी', /saree/i],
])('a search for %j finds products', (text, name) => {
  const found = search('auralis', text);
  expect(found.length).toBeGreaterThan(2);
  for (const product of found) expect(product.name).toMatch(name);
});

test('every popular search finds products', () => {
  for (const { concept } of Object.values(shops)) {
    const lost = campaigns[concept].searches.filter((text) => !search(concept, text).length);
    expect([concept, lost]).toEqual([concept, []]);
  }
});

test('a word that no product has finds nothing', () => expect(search('auralis', 'black zebra')).toEqual([]));

test('the first products of a list are never two colours of a thing, one after the other', () => {
  for (const { concept } of Object.values(shops)) {
    for (const category of catalogue[concept].departments.flatMap(branch)) {
      const styles = productsIn(concept, category).map(({ style }) => style);
      const repeated = styles.slice(0, 8).filter((style, at) => style === styles[at + 1]);
      expect([category.id, repeated]).toEqual([category.id, []]);
    }
  }
});

test('one thing in all its colours fills neither end of a list, by price or not', () => {
  for (const { concept } of Object.values(shops)) {
    for (const category of catalogue[concept].departments.flatMap(branch)) {
      const products = productsIn(concept, category);
      const variety = (some: typeof products) => new Set(some.map(({ style }) => style)).size;
      if (variety(products) < 5) continue;
      for (const list of [
        products,
        products.toSorted(ORDERS.price),
        products.toSorted(ORDERS['price-revers']),
      ]) {
        const ends = [variety(list.slice(0, 8)), variety(list.slice(-8))];
        expect([category.id, Math.min(...ends) > 2]).toEqual([category.id, true]);
      }
    }
  }
});

test('what a name says of its material is so', () => {
  const named =
    /\b(Bamboo|Brass|Cane|Canvas|Clay|Cotton|Denim|Glass|Leather|Linen|Modal|Paper|Rayon|Silk|Steel|Straw|Suede|Wool)\b/;
  const products = Object.values(catalogue).flatMap(({ products }) => products);
  const wrong = products.filter(({ name, material }) => !material.includes(name.match(named)?.[0] ?? ''));
  expect(wrong.map(({ name, material }) => `${name}: ${material}`)).toEqual([]);
});

test('a print that a name speaks of is in the picture', () => {
  const products = Object.values(catalogue).flatMap(({ products }) => products);
  // Rompers are drawn with their heart, and nobody sees a back.
  const named = products.filter(({ name, item }) => /(?<!Back )Print/.test(name) && item[0] !== 'romper');
  expect(named.filter(({ item: [, , print] }) => !print).map(({ name }) => name)).toEqual([]);
});

test('every product of every shop has its pictures', async () => {
  const pictures = new Set(
    Object.values(catalogue).flatMap(({ products }) => products.map((one) => one.pictures[0])),
  );
  for (const picture of pictures) {
    const answer = await sandbox.request(picture?.replace('https:/', '') ?? '', { method: 'HEAD' });
    expect([picture, answer.headers.get('Content-Type')]).toEqual([picture, 'image/jpeg']);
  }
});

import { sandbox } from '../app';
import { shops } from '../shops';
import { catalogue, flattenCategory, getProductsIn } from '.';
import { campaigns } from './campaigns';
import { SORT_ORDERS } from './listing';
import { searchProducts } from './search';

test.each([
  ['kurta', /kurt/i],
  ['Nooravi', /./],
  ['tshirts', /T-Shirt/],
  ['blue jeans', /jeans/i],
  ['kutra', /kurt/i],
  ['साड़ी', /saree/i],
])('a search for %j finds products', (text, name) => {
  const found = searchProducts('auralis', text);
  expect(found.length).toBeGreaterThan(2);
  for (const product of found) expect(product.name).toMatch(name);
});

test('every popular search finds products', () => {
  for (const { concept } of Object.values(shops)) {
    const searchesWithoutProducts = campaigns[concept].searches.filter(
      (text) => !searchProducts(concept, text).length,
    );
    expect([concept, searchesWithoutProducts]).toEqual([concept, []]);
  }
});

test('a search with a word that no product has finds nothing', () =>
  expect(searchProducts('auralis', 'black zebra')).toEqual([]));

test('the first products of a category never show the same style twice in a row', () => {
  for (const { concept } of Object.values(shops)) {
    for (const category of catalogue[concept].departments.flatMap(flattenCategory)) {
      const styles = getProductsIn(concept, category).map(({ style }) => style);
      const repeated = styles.slice(0, 8).filter((style, index) => style === styles[index + 1]);
      expect([category.id, repeated]).toEqual([category.id, []]);
    }
  }
});

test('a category begins and ends with different styles, in the default order and by price', () => {
  for (const { concept } of Object.values(shops)) {
    for (const category of catalogue[concept].departments.flatMap(flattenCategory)) {
      const products = getProductsIn(concept, category);
      const countStyles = (list: typeof products) => new Set(list.map(({ style }) => style)).size;
      if (countStyles(products) < 5) continue;
      for (const list of [
        products,
        products.toSorted(SORT_ORDERS.price),
        products.toSorted(SORT_ORDERS['price-revers']),
      ]) {
        const ends = [countStyles(list.slice(0, 8)), countStyles(list.slice(-8))];
        expect([category.id, Math.min(...ends) > 2]).toEqual([category.id, true]);
      }
    }
  }
});

test('a material in a product’s name is also in its description of materials', () => {
  const materialNames =
    /\b(Bamboo|Brass|Cane|Canvas|Clay|Cotton|Denim|Glass|Leather|Linen|Modal|Paper|Rayon|Silk|Steel|Straw|Suede|Wool)\b/;
  const products = Object.values(catalogue).flatMap(({ products }) => products);
  const wrong = products.filter(
    ({ name, material }) => !material.includes(name.match(materialNames)?.[0] ?? ''),
  );
  expect(wrong.map(({ name, material }) => `${name}: ${material}`)).toEqual([]);
});

test('a product with "Print" in its name has a print in its image', () => {
  const products = Object.values(catalogue).flatMap(({ products }) => products);
  // The drawing of a romper already has a heart on it, and a print on the back isn't visible.
  const printedProducts = products.filter(
    ({ name, item }) => /(?<!Back )Print/.test(name) && item[0] !== 'romper',
  );
  expect(printedProducts.filter(({ item: [, , print] }) => !print).map(({ name }) => name)).toEqual([]);
});

test('the first image of every product is a JPEG', async () => {
  const images = new Set(
    Object.values(catalogue).flatMap(({ products }) => products.map(({ pictures }) => pictures[0])),
  );
  for (const image of images) {
    const response = await sandbox.request(image?.replace('https:/', '') ?? '', { method: 'HEAD' });
    expect([image, response.headers.get('Content-Type')]).toEqual([image, 'image/jpeg']);
  }
});

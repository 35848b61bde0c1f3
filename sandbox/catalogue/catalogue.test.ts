import { sandbox } from '../app';
import { shops } from '../shops';
import { catalogue, flattenCategory, getProductsIn } from '.';
import { campaigns } from './campaigns';
import { SORT_ORDERS } from './listing';
import { searchProducts } from './search';

test.each([
  ['a word of their names', 'kurta', /kurt/i],
  ['their brand', 'Nooravi', /./],
  ['a word in the plural and without its hyphen', 'tshirts', /T-Shirt/],
  ['their colour and a word of their names', 'blue jeans', /jeans/i],
  ['a word with two swapped letters', 'kutra', /kurt/i],
  ['a Hindi word', 'साड़ी', /saree/i],
])('the search finds products by %s: %j', (_, text, name) => {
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

test('the search finds nothing if one of the words matches no product', () =>
  expect(searchProducts('auralis', 'black zebra')).toEqual([]));

test('a category doesn’t begin with several products of the same style in a row', () => {
  for (const { concept } of Object.values(shops)) {
    for (const category of catalogue[concept].departments.flatMap(flattenCategory)) {
      const styles = getProductsIn(concept, category).map(({ style }) => style);
      const repeated = styles.slice(0, 8).filter((style, index) => style === styles[index + 1]);
      expect([category.id, repeated]).toEqual([category.id, []]);
    }
  }
});

test('the first and the last eight products of a category show at least three styles', () => {
  for (const { concept } of Object.values(shops)) {
    for (const category of catalogue[concept].departments.flatMap(flattenCategory)) {
      const products = getProductsIn(concept, category);
      const countStyles = (list: typeof products) => new Set(list.map(({ style }) => style)).size;
      if (countStyles(products) < 5) continue;
      // The rule also applies to a list that is sorted by price.
      for (const list of [
        products,
        products.toSorted(SORT_ORDERS.price),
        products.toSorted(SORT_ORDERS['price-revers']),
      ]) {
        const styleCounts = [countStyles(list.slice(0, 8)), countStyles(list.slice(-8))];
        expect([category.id, Math.min(...styleCounts) > 2]).toEqual([category.id, true]);
      }
    }
  }
});

test('if a product’s name mentions a material, its list of materials contains it', () => {
  const materialNames =
    /\b(Bamboo|Brass|Cane|Canvas|Clay|Cotton|Denim|Glass|Leather|Linen|Modal|Paper|Rayon|Silk|Steel|Straw|Suede|Wool)\b/;
  const products = Object.values(catalogue).flatMap(({ products }) => products);
  const wrong = products.filter(
    ({ name, material }) => !material.includes(name.match(materialNames)?.[0] ?? ''),
  );
  expect(wrong.map(({ name, material }) => `${name}: ${material}`)).toEqual([]);
});

test('if a product’s name contains "Print", its image shows a print', () => {
  const products = Object.values(catalogue).flatMap(({ products }) => products);
  // The drawing of a romper already has a heart on it, and a print on the back isn't visible.
  const printedProducts = products.filter(
    ({ name, drawing: [drawingName] }) => /(?<!Back )Print/.test(name) && drawingName !== 'romper',
  );
  expect(printedProducts.filter(({ drawing: [, , print] }) => !print).map(({ name }) => name)).toEqual([]);
});

test('the first image of every product is a JPEG', async () => {
  const images = new Set(
    Object.values(catalogue).flatMap(({ products }) => products.map(({ imageUrls }) => imageUrls[0])),
  );
  for (const image of images) {
    const response = await sandbox.request(image?.replace('https:/', '') ?? '', { method: 'HEAD' });
    expect([image, response.headers.get('Content-Type')]).toEqual([image, 'image/jpeg']);
  }
});

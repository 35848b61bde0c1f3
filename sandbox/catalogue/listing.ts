/** A list of products as its address describes it: term and facets in `q`, `price` and `discount` ranges, page `p`. */
import type { ConceptKey } from '@/config/settings';
import { catalogue, findCategory, productsIn, search } from '.';
import { type Product, percentOff } from './products';

const ORDERS: Record<string, (one: Product, other: Product) => number> = {
  'recent-products': (one, other) => one.age - other.age,
  discount: (one, other) => percentOff(other) - percentOff(one),
  price: (one, other) => one.price - other.price,
  'price-revers': (one, other) => other.price - one.price,
  name: (one, other) => one.name.localeCompare(other.name),
};

/** An odd number of parts begins with the term; the rest are pairs of a facet and a value. */
function readQuery(query: string) {
  const parts = query.split(':');
  const term = parts.length % 2 ? (parts.shift() ?? '') : '';
  const pairs = Array.from(
    { length: parts.length / 2 },
    (_, at) => [parts[at * 2], parts[at * 2 + 1]] as const,
  );
  const order = pairs.find(([facet]) => facet === 'index')?.[1] ?? '';
  return {
    term,
    order,
    values: pairs.filter(([facet]) => facet !== 'index').map(([, value]) => value ?? ''),
  };
}

const within = (range: string | null, value: number) => {
  const [from, to] = (range ?? '').split(',').map(Number);
  return to === undefined || (value >= (from ?? 0) && value <= to);
};

const has = ({ colour, brand, material, sizes }: Product, value: string) =>
  [colour, brand, material, ...sizes.map(({ size }) => size)].includes(value);

export function list(concept: ConceptKey, { pathname, searchParams }: URL) {
  const [, kind, slug = ''] = pathname.match(/\/(c|s|department)\/([^/]+)/) ?? [];
  const category = kind && kind !== 's' ? findCategory(concept, slug) : undefined;
  const { term, order, values } = readQuery(searchParams.get('q') ?? '');
  const wanted = kind === 's' ? slug.replaceAll('-', ' ') : term;
  const searched = wanted && wanted !== '*' ? search(concept, wanted) : catalogue[concept].products;
  const products = (category ? productsIn(concept, category) : searched).filter(
    (product) =>
      values.every((value) => has(product, value)) &&
      within(searchParams.get('price'), product.price) &&
      within(searchParams.get('discount'), percentOff(product)),
  );
  return {
    category,
    term: wanted,
    order,
    products: Object.hasOwn(ORDERS, order) ? products.toSorted(ORDERS[order]) : products,
  };
}

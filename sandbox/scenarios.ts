/** Scenarios: prepared data for the sandbox, with which a test or a tester can start. */
import type { ConceptKey } from '@/config/settings';
import { type BasketScenario, basketScenarios, fillCart, findSampleProduct } from './basketScenarios';
import { catalogue } from './catalogue';
import type { Product } from './catalogue/products';
import { checkoutScenarios } from './checkoutScenarios';
import { paymentScenarios } from './paymentScenarios';
import { addCart, getUniqueTimestamp, resetSandboxData, sandboxData } from './sandboxData';
import { shops } from './shops';

/**
 * Fills the carts of all shoppers in all shops. Guests have no cart yet, so their carts are filled as soon as they add
 * their first product.
 */
function fillAllCarts(scenario: BasketScenario) {
  sandboxData.fillGuestCart = (cart) => fillCart(cart, scenario);
  for (const { concept } of Object.values(shops)) {
    for (const shopper of sandboxData.shoppers) fillCart(addCart(concept, shopper), scenario);
  }
}

/**
 * Removes a product from the shop, and returns it. Shoppers can still have it among their favourites. There, the sample
 * for instalments looks like any ordinary product.
 */
function discontinueOrdinaryProduct(concept: ConceptKey) {
  const product = findSampleProduct(concept, 'Instalments');
  if (product) sandboxData.discontinued.add(product.code);
  return product;
}

/** Returns the codes of products that look unusual on the favourites page, for example because they are sold out. */
function getFavouriteEdgeCaseCodes(concept: ConceptKey, discontinuedProduct?: Product) {
  const products = [
    findSampleProduct(concept, 'A very long name'),
    findSampleProduct(concept, 'No sizes'),
    findSampleProduct(concept, 'Sizes sold out: some in the first colour, all in the second', 1),
    discontinuedProduct,
    findSampleProduct(concept, 'A gift card with several amounts'),
    findSampleProduct(concept, 'Sizes sold out: some in the first colour, all in the second'),
  ];
  return products.flatMap((product) => product?.code ?? []);
}

/** All scenarios. Each function changes the data of a sandbox that has just been reset. */
const scenarios: Readonly<Record<string, () => void>> = {
  default: () => undefined,
  /** The backend no longer supports any installed version of the app. */
  upgrade: () => {
    sandboxData.lastSupportedBuild = '1000000';
  },
  /** All access tokens issued so far have expired. Signed-in shoppers can still refresh theirs. */
  'expired-session': () => {
    sandboxData.tokensValidFrom.access = getUniqueTimestamp();
  },
  /** All access and refresh tokens issued so far have expired, so shoppers must sign in again. */
  'dead-session': () => {
    sandboxData.tokensValidFrom = { access: getUniqueTimestamp(), refresh: getUniqueTimestamp() };
  },
  /**
   * The home page shows every block, because the first shopper has both an open order and a basket. Listings show
   * filters between the products.
   */
  'all-blocks': () => {
    sandboxData.showsInlineFilters = true;
    for (const { concept } of Object.values(shops)) {
      const firstSizes = catalogue[concept].products.slice(0, 2).flatMap(({ sizes }) => sizes.slice(0, 1));
      addCart(concept, sandboxData.shoppers[0]).entries = firstSizes.map(({ code }) => ({
        code,
        quantity: 1,
      }));
    }
  },
  'membership-ends': () => {
    sandboxData.membershipDaysLeft = 12;
  },
  'membership-over': () => {
    sandboxData.membershipDaysLeft = -3;
  },
  /** Popular searches contain characters that have a special meaning in URLs. */
  'odd-searches': () => {
    sandboxData.popularSearches = ['jackets & coats', '50% off', 'dress + belt', 'office shirt?', 'कुर्ता'];
  },
  /** Listings are very long, and the app loads all products with the first request. */
  large: () => {
    sandboxData.copiesPerProduct = 6;
    sandboxData.hitsPerPage = 1000;
  },
  /** The first shopper has fifty favourites in each shop. One on the first page is no longer sold. */
  favourites: () => {
    const [shopper] = sandboxData.shoppers;
    if (!shopper) return;
    shopper.wishlist = Object.values(shops).flatMap(({ concept }) => {
      const allCodes = catalogue[concept].products.map(({ code }) => code);
      const edgeCaseCodes = getFavouriteEdgeCaseCodes(concept, discontinueOrdinaryProduct(concept));
      return [...new Set([...edgeCaseCodes, ...allCodes])].slice(0, 50);
    });
  },
  ...Object.fromEntries(
    Object.entries({ ...basketScenarios, ...checkoutScenarios, ...paymentScenarios }).map(
      ([name, scenario]) => [name, () => fillAllCarts(scenario)],
    ),
  ),
};

export const scenarioNames = Object.keys(scenarios);

/** Resets the sandbox and applies a scenario. */
export function startScenario(scenario = 'default') {
  resetSandboxData();
  scenarios[scenario]?.();
}

/** Scenarios: prepared data for the sandbox, with which a test or a tester can start. */
import type { ConceptKey } from '@/config/settings';
import { type BasketScenario, basketScenarios, fillCart, findSample } from './basketScenarios';
import { catalogue } from './catalogue';
import { checkoutScenarios } from './checkoutScenarios';
import { paymentScenarios } from './paymentScenarios';
import { shops } from './shops';
import { getUniqueTimestamp, makeCart, resetWorld, world } from './world';

/**
 * Fills the carts of all shoppers in all shops. Guests have no cart yet, so their carts are filled as soon as they add
 * their first product.
 */
function fillAllCarts(scenario: BasketScenario) {
  world.fillGuestCart = (cart) => fillCart(cart, scenario);
  for (const { concept } of Object.values(shops)) {
    for (const shopper of world.shoppers) fillCart(makeCart(concept, shopper), scenario);
  }
}

/**
 * Returns the codes of products that look unusual on the favourites page, for example because they are sold out.
 * Removes one of the products from the shop, because shoppers can still have it among their favourites.
 */
function createUnusualFavourites(concept: ConceptKey) {
  const discontinuedProduct = findSample(concept, 'Instalments');
  if (discontinuedProduct) world.discontinued.add(discontinuedProduct.code);
  const products = [
    findSample(concept, 'A very long name'),
    findSample(concept, 'No sizes'),
    findSample(concept, 'Sizes sold out: some in the first colour, all in the second', 1),
    discontinuedProduct,
    findSample(concept, 'A gift card with several amounts'),
    findSample(concept, 'Sizes sold out: some in the first colour, all in the second'),
  ];
  return products.flatMap((product) => product?.code ?? []);
}

/** All scenarios. Each function changes the data of a sandbox that has just been reset. */
const scenarios: Readonly<Record<string, () => void>> = {
  default: () => undefined,
  /** The backend no longer supports any installed version of the app. */
  upgrade: () => {
    world.lastSupportedBuild = '1000000';
  },
  /** All access tokens issued so far have expired. Signed-in shoppers can still refresh theirs. */
  'expired-session': () => {
    world.tokensValidFrom.access = getUniqueTimestamp();
  },
  /** All access and refresh tokens issued so far have expired, so shoppers must sign in again. */
  'dead-session': () => {
    world.tokensValidFrom = { access: getUniqueTimestamp(), refresh: getUniqueTimestamp() };
  },
  /**
   * The home page shows every block, because the first shopper has both an open order and a basket. Listings show
   * filters between the products.
   */
  'all-blocks': () => {
    world.inlineFilters = true;
    for (const { concept } of Object.values(shops)) {
      const firstSizes = catalogue[concept].products.slice(0, 2).flatMap(({ sizes }) => sizes.slice(0, 1));
      makeCart(concept, world.shoppers[0]).entries = firstSizes.map(({ code }) => ({ code, quantity: 1 }));
    }
  },
  'membership-ends': () => {
    world.membershipDaysLeft = 12;
  },
  'membership-over': () => {
    world.membershipDaysLeft = -3;
  },
  /** Popular searches contain characters that have a special meaning in URLs. */
  'odd-searches': () => {
    world.popularSearches = ['jackets & coats', '50% off', 'dress + belt', 'office shirt?', 'कुर्ता'];
  },
  /** Listings are very long, and the app loads all products with the first request. */
  large: () => {
    world.copiesPerProduct = 6;
    world.hitsPerPage = 1000;
  },
  /** The first shopper has fifty favourites in each shop. One on the first page is no longer sold. */
  favourites: () => {
    const [shopper] = world.shoppers;
    if (!shopper) return;
    shopper.wishlist = Object.values(shops).flatMap(({ concept }) => {
      const allCodes = catalogue[concept].products.map(({ code }) => code);
      return [...new Set([...createUnusualFavourites(concept), ...allCodes])].slice(0, 50);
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
  resetWorld();
  scenarios[scenario]?.();
}

/** Known states to start from. */
import type { ConceptKey } from '@/config/settings';
import { type BasketScenario, basketScenarios, fillCart, sample } from './baskets';
import { catalogue } from './catalogue';
import { checkoutScenarios } from './checkoutScenarios';
import { paymentScenarios } from './paymentScenarios';
import { shops } from './shops';
import { makeCart, moment, resetWorld, world } from './world';

/** Every shopper has the basket in every shop; a guest finds it as soon as anything goes into theirs. */
const startWithBasket = (basket: BasketScenario) => () => {
  world.fillCart = (cart) => fillCart(cart, basket);
  for (const { concept } of Object.values(shops)) {
    for (const shopper of world.shoppers) fillCart(makeCart(concept, shopper), basket);
  }
};

/** Things that the favourites show in ways of their own. */
function createRareFavourites(concept: ConceptKey) {
  const rare = [
    sample(concept, 'A very long name'),
    sample(concept, 'No sizes'),
    sample(concept, 'Sizes sold out: some in the first colour, all in the second', 1),
    sample(concept, 'Instalments'),
    sample(concept, 'A gift card and its amounts'),
    sample(concept, 'Sizes sold out: some in the first colour, all in the second'),
  ];
  world.withdrawn.add(rare[3]?.code ?? '');
  return rare.flatMap((product) => product?.code ?? []);
}

/** Each says what differs from a fresh day. */
const scenarios: Readonly<Record<string, () => void>> = {
  default: () => undefined,
  /** Every phone in use is too old for the services. */
  upgrade: () => {
    world.lastSupportedBuild = '1000000';
  },
  /** Every access token issued so far is refused; signed-in shoppers can renew theirs. */
  'expired-session': () => {
    world.tokensFrom.access = moment();
  },
  /** Signed-in shoppers can't renew their tokens either. */
  'dead-session': () => {
    world.tokensFrom = { access: moment(), refresh: moment() };
  },
  /** Every block has something to show: the first shopper, who awaits an order, has a basket in each shop too. */
  'all-blocks': () => {
    world.inlineFilters = true;
    for (const { concept } of Object.values(shops)) {
      const entries = catalogue[concept].products.slice(0, 2).flatMap(({ sizes }) => sizes.slice(0, 1));
      makeCart(concept, world.shoppers[0]).entries = entries.map(({ code }) => ({ code, quantity: 1 }));
    }
  },
  'membership-ends': () => {
    world.membershipEndsIn = 12;
  },
  'membership-over': () => {
    world.membershipEndsIn = -3;
  },
  /** Popular searches have signs that mean something in addresses. */
  'odd-searches': () => {
    world.searches = ['jackets & coats', '50% off', 'dress + belt', 'office shirt?', 'कुर्ता'];
  },
  /** Listings are long enough to scroll for minutes, and there at once. */
  large: () => {
    world.copies = 6;
    world.hitsPerPage = 1000;
  },
  /** The first shopper has fifty favourites in each shop. One of those on the first page is no longer sold. */
  favourites: () => {
    const [shopper] = world.shoppers;
    if (!shopper) return;
    shopper.wishlist = Object.values(shops).flatMap(({ concept }) => {
      const usual = catalogue[concept].products.map(({ code }) => code);
      return [...new Set([...createRareFavourites(concept), ...usual])].slice(0, 50);
    });
  },
  ...Object.fromEntries(
    Object.entries({ ...basketScenarios, ...checkoutScenarios, ...paymentScenarios }).map(
      ([name, basket]) => [name, startWithBasket(basket)],
    ),
  ),
};

export const scenarioNames = Object.keys(scenarios);

export function startFrom(scenario = 'default') {
  resetWorld();
  scenarios[scenario]?.();
}

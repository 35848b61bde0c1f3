import { getShopperPrices, type PriceGroups, type ProductPrices } from './prices';

const guest: PriceGroups = { isEmployee: false, isInMemberSegment: false, isSubscribed: false };
const employee = { ...guest, isEmployee: true };
const member = { ...guest, isInMemberSegment: true, isSubscribed: true };
const formerMember = { ...guest, isInMemberSegment: true };
const newMember = { ...guest, isSubscribed: true };
const memberEmployee = { ...member, isEmployee: true };

const BEST_PRICES = { bestPrice: 850, membershipBestPrice: 840, employeeBestPrice: 830 };
const ALL_PRICES = { price: 999, membershipPrice: 949, employeePrice: 900, ...BEST_PRICES };

/** The shopper, the prices of the product, and what the shopper sees: the price, the previous price, the best price. */
test.each<[string, PriceGroups, ProductPrices, ...seen: (number | string | undefined)[]]>([
  ['a guest', guest, { ...ALL_PRICES, wasPrice: 1499 }, 999, 1499, 'Best price 850'],
  ['a guest', guest, { price: 999, wasPrice: 999, bestPrice: 999 }, 999],
  ['a guest', guest, { price: 999, bestPrice: 0 }, 999],
  ['an employee', employee, ALL_PRICES, 900, undefined, 'Best price 830'],
  ['an employee', employee, { ...ALL_PRICES, bestPrice: 820 }, 900, undefined, 'Best price 820'],
  ['an employee', employee, { ...ALL_PRICES, employeeBestPrice: undefined }, 900],
  ['an employee', employee, { ...ALL_PRICES, employeePrice: 0 }, 999, undefined, 'Best price 850'],
  ['a member', member, { ...ALL_PRICES, wasPrice: 960 }, 949, 960, 'Lumex best price 840'],
  ['a member', member, { ...ALL_PRICES, bestPrice: 820 }, 949, undefined, 'Best price 820'],
  ['a member', member, { ...ALL_PRICES, bestPrice: 840 }, 949, undefined, 'Lumex best price 840'],
  ['a member', member, { ...ALL_PRICES, membershipBestPrice: undefined }, 949],
  ['a member', member, { ...ALL_PRICES, membershipPrice: 0 }, 999, undefined, 'Best price 850'],
  ['a former member', formerMember, ALL_PRICES, 949],
  ['a new member', newMember, ALL_PRICES, 999, undefined, 'Lumex best price 840'],
  [
    'a new member',
    newMember,
    { ...ALL_PRICES, price: 940, bestPrice: 840 },
    940,
    undefined,
    'Best price 840',
  ],
  ['an employee and member', memberEmployee, ALL_PRICES, 900, undefined, 'Best price 830'],
  [
    'an employee and member',
    memberEmployee,
    { ...ALL_PRICES, employeeBestPrice: 845 },
    900,
    undefined,
    'Lumex best price 840',
  ],
  [
    'an employee and member',
    memberEmployee,
    { ...ALL_PRICES, employeeBestPrice: undefined, bestPrice: 1 },
    900,
    undefined,
    'Lumex best price 840',
  ],
  [
    'an employee and member',
    memberEmployee,
    { price: 999, membershipPrice: 949, employeePrice: 900, bestPrice: 1 },
    900,
  ],
])('%s (%j) sees the right prices for %j', (_, groups, product, ...seen) => {
  const { priceToShow, wasPrice, best } = getShopperPrices(product, groups);
  const [expectedPrice, expectedWasPrice, expectedBestPrice] = seen;
  expect([priceToShow, wasPrice, best && `${best.bestPriceType} ${best.bestPriceValue}`]).toEqual([
    expectedPrice,
    expectedWasPrice,
    expectedBestPrice,
  ]);
});

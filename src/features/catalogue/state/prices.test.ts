import { getPricesToShow, type PriceGroups, type ProductPrices } from './prices';

const guest: PriceGroups = { isEmployee: false, paysMemberPrices: false, hasActiveMembership: false };
const employee = { ...guest, isEmployee: true };
const member = { ...guest, paysMemberPrices: true, hasActiveMembership: true };
const formerMember = { ...guest, paysMemberPrices: true };
const newMember = { ...guest, hasActiveMembership: true };
const memberEmployee = { ...member, isEmployee: true };

const BEST_PRICES = { bestPrice: 850, membershipBestPrice: 840, employeeBestPrice: 830 };
const ALL_PRICES = { price: 999, membershipPrice: 949, employeePrice: 900, ...BEST_PRICES };

/** A title, the shopper, the product's prices, and what the shopper sees: price, previous price and best price. */
test.each<[string, PriceGroups, ProductPrices, ...seen: (number | string | undefined)[]]>([
  [
    'a guest sees the previous price and the general best price',
    guest,
    { ...ALL_PRICES, wasPrice: 1499 },
    999,
    1499,
    'Best price 850',
  ],
  [
    "a previous price and a best price that equal the current price aren't shown",
    guest,
    { price: 999, wasPrice: 999, bestPrice: 999 },
    999,
  ],
  ["a best price of 0 isn't shown", guest, { price: 999, bestPrice: 0 }, 999],
  ['an employee sees the best price for employees', employee, ALL_PRICES, 900, undefined, 'Best price 830'],
  [
    'an employee sees the general best price if it is lower',
    employee,
    { ...ALL_PRICES, bestPrice: 820 },
    900,
    undefined,
    'Best price 820',
  ],
  [
    'an employee sees no best price if there is none for employees',
    employee,
    { ...ALL_PRICES, employeeBestPrice: undefined },
    900,
  ],
  [
    'an employee sees the same prices as a guest if there is no price for employees',
    employee,
    { ...ALL_PRICES, employeePrice: 0 },
    999,
    undefined,
    'Best price 850',
  ],
  [
    'a member sees the previous price and the best price for members',
    member,
    { ...ALL_PRICES, wasPrice: 960 },
    949,
    960,
    'Lumex best price 840',
  ],
  [
    'a member sees the general best price if it is lower',
    member,
    { ...ALL_PRICES, bestPrice: 820 },
    949,
    undefined,
    'Best price 820',
  ],
  [
    'a member sees the label for members if both best prices are equal',
    member,
    { ...ALL_PRICES, bestPrice: 840 },
    949,
    undefined,
    'Lumex best price 840',
  ],
  [
    'a member sees no best price if there is none for members',
    member,
    { ...ALL_PRICES, membershipBestPrice: undefined },
    949,
  ],
  [
    'a member sees the same prices as a guest if there is no price for members',
    member,
    { ...ALL_PRICES, membershipPrice: 0 },
    999,
    undefined,
    'Best price 850',
  ],
  ['a former member still pays the membership price, but sees no best price', formerMember, ALL_PRICES, 949],
  [
    'a new member still pays the general price, but sees the best price for members',
    newMember,
    ALL_PRICES,
    999,
    undefined,
    'Lumex best price 840',
  ],
  [
    'a new member with a price below the membership price sees the general label',
    newMember,
    { ...ALL_PRICES, price: 940, bestPrice: 840 },
    940,
    undefined,
    'Best price 840',
  ],
  [
    'an employee who is a member sees the best price for employees if it is lower',
    memberEmployee,
    ALL_PRICES,
    900,
    undefined,
    'Best price 830',
  ],
  [
    'an employee who is a member sees the best price for members if it is lower',
    memberEmployee,
    { ...ALL_PRICES, employeeBestPrice: 845 },
    900,
    undefined,
    'Lumex best price 840',
  ],
  [
    "an employee who is a member doesn't see the general best price, even if it is the lowest",
    memberEmployee,
    { ...ALL_PRICES, employeeBestPrice: undefined, bestPrice: 1 },
    900,
    undefined,
    'Lumex best price 840',
  ],
  [
    'an employee who is a member sees no best price if neither group has one',
    memberEmployee,
    { price: 999, membershipPrice: 949, employeePrice: 900, bestPrice: 1 },
    900,
  ],
])('%s', (_, groups, product, ...seen) => {
  const { priceToShow, wasPrice, bestPrice } = getPricesToShow(product, groups);
  const [expectedPrice, expectedWasPrice, expectedBestPrice] = seen;
  expect([
    priceToShow,
    wasPrice,
    bestPrice && `${bestPrice.bestPriceType} ${bestPrice.bestPriceValue}`,
  ]).toEqual([expectedPrice, expectedWasPrice, expectedBestPrice]);
});

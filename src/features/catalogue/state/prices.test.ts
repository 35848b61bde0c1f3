import { getShopperPrices, type PriceGroups, type ProductPrices } from './prices';

const guest: PriceGroups = { isEmployee: false, isInMemberSegment: false, isSubscribed: false };
const employee = { ...guest, isEmployee: true };
const member = { ...guest, isInMemberSegment: true, isSubscribed: true };
const formerMember = { ...guest, isInMemberSegment: true };
const newMember = { ...guest, isSubscribed: true };
const memberEmployee = { ...member, isEmployee: true };

const OFFERS = { bestPrice: 850, membershipBestPrice: 840, employeeBestPrice: 830 };
const ALL = { price: 999, membershipPrice: 949, employeePrice: 900, ...OFFERS };

/** Who buys, what the product costs, and what they see: the price, the former price, the best price. */
test.each<[string, PriceGroups, ProductPrices, ...seen: (number | string | undefined)[]]>([
  ['a guest', guest, { ...ALL, wasPrice: 1499 }, 999, 1499, 'Best price 850'],
  ['a guest', guest, { price: 999, wasPrice: 999, bestPrice: 999 }, 999],
  ['a guest', guest, { price: 999, bestPrice: 0 }, 999],
  ['an employee', employee, ALL, 900, undefined, 'Best price 830'],
  ['an employee', employee, { ...ALL, bestPrice: 820 }, 900, undefined, 'Best price 820'],
  ['an employee', employee, { ...ALL, employeeBestPrice: undefined }, 900],
  ['an employee', employee, { ...ALL, employeePrice: 0 }, 999, undefined, 'Best price 850'],
  ['a member', member, { ...ALL, wasPrice: 960 }, 949, 960, 'Lumex best price 840'],
  ['a member', member, { ...ALL, bestPrice: 820 }, 949, undefined, 'Best price 820'],
  ['a member', member, { ...ALL, bestPrice: 840 }, 949, undefined, 'Lumex best price 840'],
  ['a member', member, { ...ALL, membershipBestPrice: undefined }, 949],
  ['a member', member, { ...ALL, membershipPrice: 0 }, 999, undefined, 'Best price 850'],
  ['a former member', formerMember, ALL, 949],
  ['a new member', newMember, ALL, 999, undefined, 'Lumex best price 840'],
  ['a new member', newMember, { ...ALL, price: 940, bestPrice: 840 }, 940, undefined, 'Best price 840'],
  ['an employee and member', memberEmployee, ALL, 900, undefined, 'Best price 830'],
  [
    'an employee and member',
    memberEmployee,
    { ...ALL, employeeBestPrice: 845 },
    900,
    undefined,
    'Lumex best price 840',
  ],
  [
    'an employee and member',
    memberEmployee,
    { ...ALL, employeeBestPrice: undefined, bestPrice: 1 },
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
])('%s (%j) pays for %j', (_, groups, product, ...seen) => {
  const { priceToShow, wasPrice, best } = getShopperPrices(product, groups);
  const [price, was, offer] = seen;
  expect([priceToShow, wasPrice, best && `${best.bestPriceType} ${best.bestPriceValue}`]).toEqual([
    price,
    was,
    offer,
  ]);
});

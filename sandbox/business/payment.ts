/** What banks offer: discounts for their cards, and payment in instalments. */
import type { ConceptKey } from '@/config/settings';

const HOUR = 3_600_000;
export const hoursFromNow = (hours: number) => new Date(Date.now() + hours * HOUR).toISOString();

/** From this price on. */
export const INSTALMENTS_FROM = 3000;

/** Months, and percent a year. */
const PLANS = [
  [3, 13],
  [6, 13],
  [9, 14],
  [12, 14],
  [18, 15],
  [24, 15],
] as const;

export const banks = [
  { name: 'Banyan Bank', plans: PLANS },
  { name: 'Saffron Coast Bank', plans: PLANS.slice(0, 4) },
  { name: 'Peacock Finance', plans: PLANS.slice(1) },
].map(({ name, plans }) => ({ name, plans: plans.map(([months, rate]) => ({ months, rate })) }));

/** What one instalment comes to under the longest plan, which has the lowest. */
export function lowestInstalment(price: number) {
  const [months, rate] = PLANS[PLANS.length - 1] as (typeof PLANS)[number];
  const monthly = rate / 1200;
  return Math.round((price * monthly) / (1 - (1 + monthly) ** -months));
}

export interface BankOffer {
  key: string;
  bank: string;
  title: string;
  text: string;
  percent: number;
  /** The discount is never more than this. */
  most: number;
  from: number;
  endsIn: number;
}

const OFFERS: readonly BankOffer[] = [
  {
    key: 'BANYAN10',
    bank: 'Banyan Bank',
    title: '10% off with Banyan Bank credit cards',
    text: 'Up to ₹750 off on orders of ₹2,499 or more. Once per card and month.',
    percent: 10,
    most: 750,
    from: 2499,
    endsIn: 24 * 20,
  },
  {
    key: 'SAFFRON5',
    bank: 'Saffron Coast Bank',
    title: '5% off with Saffron Coast debit cards',
    text: 'Up to ₹250 off on orders of ₹999 or more.',
    percent: 5,
    most: 250,
    from: 999,
    endsIn: 30,
  },
  {
    key: 'PEACOCK15',
    bank: 'Peacock Finance',
    title: '15% off on Peacock instalments',
    text: 'Up to ₹1,500 off when you pay an order of ₹4,999 or more in six months or longer.',
    percent: 15,
    most: 1500,
    from: 4999,
    endsIn: 24 * 45,
  },
];

/** Torvo's small baskets would never reach the last one. */
export const bankOffers = (concept: ConceptKey) => (concept === 'torvo' ? OFFERS.slice(0, 2) : OFFERS);

import { bankOffersSuccess } from '@/features/payment/state/bankOffers';
import { getStateAfter } from '../../../../jest/state';
import { combineBankOffersAndPromotions, hasOffersToShow, listOffersWithoutPrices } from './offerList';
import { type PotentialPromotion, pricePromotionSuccess } from './offers';

const BANK_OFFER = { offerKey: 'B1', title: 'Bank', description: 'By card', bankName: 'Banyan' };
const APPLIED_DISCOUNT = { promotionType: 'Percentage discount', title: '20% off', description: 'Now' };
const COMBO_PROMOTION = {
  promotionType: 'Combo Promotion',
  code: 'C',
  title: 'Two for one',
  description: 'Take two',
};
const POTENTIAL_PROMOTION: PotentialPromotion = {
  promotionType: 'Potential Product Promotion',
  title: 'Sale',
  description: 'Of the season',
  endDate: '2026-01-01',
  browseUrl: '/c/sale',
};
const DISCOUNTS = [
  { title: 'Ten', description: 'Percent', bestPrice: 90, isBestPrice: true },
  { discountCode: 'TWENTY', message: 'Enter it' },
  { title: '', discountCode: 'THIRTY' },
];

test('each discount of a promotion becomes an offer, with the end date and link of the promotion', () => {
  const product = {
    potentialPromotions: [
      APPLIED_DISCOUNT,
      { ...POTENTIAL_PROMOTION, potentialDiscount: DISCOUNTS },
      COMBO_PROMOTION,
    ],
  };
  const offers = combineBankOffersAndPromotions(product, [BANK_OFFER]);
  expect(offers.map(({ title, description }) => [title, description])).toEqual([
    ['Ten', 'Percent'],
    ['TWENTY', 'Enter it'],
    ['', undefined],
    ['Two for one', 'Take two'],
    ['Bank', 'By card'],
  ]);
  expect(offers[1]).toMatchObject({ endDate: '2026-01-01', browseUrl: '/c/sale', isPotentialOffer: true });
  expect(offers[3]).toMatchObject({ isPotentialOffer: false });
  expect(offers[4]).toMatchObject({ isBankOffer: true });
  // The list without prices has only one offer for all discounts.
  expect(listOffersWithoutPrices(product, [BANK_OFFER]).map(({ title }) => title)).toEqual([
    'Sale',
    'Two for one',
    'Bank',
  ]);
});

test.each([
  ['shown for an offer below the current price', 90, 100, true],
  ['hidden for an offer at the current price', 100, 100, false],
  ['shown for an offer without a price', undefined, undefined, true],
])('the "Best Price" label is %s', (_, bestPrice, value, isBestPrice) => {
  const promotion = { ...POTENTIAL_PROMOTION, isBestPrice: true, bestPrice };
  const [offer] = combineBankOffersAndPromotions({ price: { value }, potentialPromotions: [promotion] }, []);
  expect(offer?.isBestPrice).toBe(isBestPrice);
});

test.each([
  ['hidden without offers', [], [], false],
  ['shown for a bank offer', [], [BANK_OFFER], true],
  ['hidden for a discount that the price already includes', [APPLIED_DISCOUNT], [], false],
  ['shown for another promotion', [APPLIED_DISCOUNT, COMBO_PROMOTION], [], true],
  [
    'hidden if the first promotion has no description',
    [{ ...COMBO_PROMOTION, description: '' }, COMBO_PROMOTION],
    [],
    false,
  ],
])('the offers are %s', (_, potentialPromotions, bankOffers, isShown) => {
  const state = getStateAfter(pricePromotionSuccess({ potentialPromotions }), bankOffersSuccess(bankOffers));
  expect(hasOffersToShow(state)).toBe(isShown);
});

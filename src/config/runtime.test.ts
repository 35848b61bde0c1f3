import { getConceptLocalConfig } from './runtime';

test.each([
  { concept: 'auralis', threshold: 0.2, scanner: false, offers: false, confirmCash: true, smart: true },
  { concept: 'torvo', threshold: 0, scanner: true, offers: true, confirmCash: false, smart: true },
  { concept: 'nesterra', threshold: 0.2, scanner: undefined, offers: false, confirmCash: true, smart: false },
  { concept: 'pemmi', threshold: 0.2, scanner: false, offers: false, confirmCash: true, smart: true },
])('$concept keeps its own ways when no remote file can be had', ({ concept, ...expected }) => {
  const { filters, missingSizes, showNewPromoCodeOffer, quickCheckoutPage, smartSearch } =
    getConceptLocalConfig(concept);
  expect({
    threshold: filters.matchRatethreshold,
    scanner: missingSizes?.enabled,
    offers: showNewPromoCodeOffer,
    confirmCash: quickCheckoutPage.common.codConfirmCheckboxConfig.showConfirmCheckbox,
    smart: smartSearch.enableEntryPoint,
  }).toEqual(expected);
});

test('a difference inside an object leaves the rest of it as it is', () => {
  const { common } = getConceptLocalConfig('auralis').quickCheckoutPage;
  expect(getConceptLocalConfig('torvo').quickCheckoutPage.common).toMatchObject({
    codConfirmCheckboxConfig: { ...common.codConfirmCheckboxConfig, showConfirmCheckbox: false },
    upiIntentTimer: { ...common.upiIntentTimer, redirectionWaitTime: 5000 },
  });
});

test('a key that a shop lacks is absent, not undefined', () => {
  expect(getConceptLocalConfig('nesterra')).not.toHaveProperty('missingSizes');
});

test.each(['', 'TORVO', 'constructor'])('"%s" is no shop and gets the record of Auralis', (concept) => {
  expect(getConceptLocalConfig(concept)).toBe(getConceptLocalConfig('auralis'));
});

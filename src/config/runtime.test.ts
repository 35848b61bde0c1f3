import { getConceptLocalConfig } from './runtime';

test.each([
  { concept: 'auralis', threshold: 0.2, scanner: false, offers: false, confirmCash: true, smart: true },
  { concept: 'torvo', threshold: 0, scanner: true, offers: true, confirmCash: false, smart: true },
  { concept: 'nesterra', threshold: 0.2, scanner: undefined, offers: false, confirmCash: true, smart: false },
  { concept: 'pemmi', threshold: 0.2, scanner: false, offers: false, confirmCash: true, smart: true },
])(
  '$concept has its own values for some settings of the built-in configuration',
  ({ concept, ...expected }) => {
    const { filters, missingSizes, showNewPromoCodeOffer, quickCheckoutPage, smartSearch } =
      getConceptLocalConfig(concept);
    expect({
      threshold: filters.matchRatethreshold,
      scanner: missingSizes?.enabled,
      offers: showNewPromoCodeOffer,
      confirmCash: quickCheckoutPage.common.codConfirmCheckboxConfig.showConfirmCheckbox,
      smart: smartSearch.enableEntryPoint,
    }).toEqual(expected);
  },
);

test('a shop that overrides one field of a record keeps the other fields', () => {
  const { common } = getConceptLocalConfig('auralis').quickCheckoutPage;
  expect(getConceptLocalConfig('torvo').quickCheckoutPage.common).toMatchObject({
    codConfirmCheckboxConfig: { ...common.codConfirmCheckboxConfig, showConfirmCheckbox: false },
    upiIntentTimer: { ...common.upiIntentTimer, redirectionWaitTime: 5000 },
  });
});

test("Nesterra's configuration has no settings for missing sizes", () => {
  expect(getConceptLocalConfig('nesterra')).not.toHaveProperty('missingSizes');
});

test.each(['', 'TORVO', 'constructor'])(
  'the unknown shop "%s" gets the configuration of Auralis',
  (concept) => {
    expect(getConceptLocalConfig(concept)).toBe(getConceptLocalConfig('auralis'));
  },
);

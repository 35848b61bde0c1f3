/** Labels for facets whose names in the search service aren't meant for shoppers. */
const facetDisplayNames = new Map([
  ['allPromotions', 'Promotions'],
  ['badge.title', 'Browse'],
  ['heelHeight', 'Heel height'],
  ['manufacturerName', 'Brand'],
  ['percentageDiscount', 'Discount'],
  ['SizeAll', 'Size'],
  ['sizeAll', 'Size'],
  ['sleeveLength', 'Sleeve length'],
  ['waistType', 'Waist Type'],
]);

/** Returns the label of a facet. Its name in the search service may end with a language, such as ".en". */
export function getFacetLabel(name: string) {
  const [nameWithoutLanguage = ''] = name.replaceAll('_', ' ').split('.en');
  return facetDisplayNames.get(nameWithoutLanguage) ?? nameWithoutLanguage;
}

/** Facets that aren't offered as filters, because shoppers choose the category above the products. */
const CATEGORY_FACETS = ['allCategories', 'categoryFacetValue.en', 'categoryfacet', 'categoryFacet'];

/** Checks whether the filter dialog offers a facet. Shops hide a facet by writing "hide" into its name. */
export const isVisibleFacet = (name: string) => !CATEGORY_FACETS.includes(name) && !name.includes('hide');

/** Names under which the web shop uses this code. */
export { getFacetLabel as getFormattedName };

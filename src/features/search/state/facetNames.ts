/** What shoppers read in place of the search service's names for facets. */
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

export function getFormattedName(name: string) {
  const [plain = ''] = name.replaceAll('_', ' ').split('.en');
  return facetDisplayNames.get(plain) ?? plain;
}

/** Categories have their own way into a listing. */
const CATEGORY_FACETS = ['allCategories', 'categoryFacetValue.en', 'categoryfacet', 'categoryFacet'];

export const isVisibleFacet = (name: string) => !CATEGORY_FACETS.includes(name) && !name.includes('hide');

/** Lists the slots that a department page shows, in this order. The app hides all other slots of the page. */

/** Returns one slot name for each letter from A to `lastLetter`, such as `Section3ASlot`. */
const getSectionSlotNames = (section: number, lastLetter: string) =>
  Array.from('ABCDEFGHIJKLMNOPQRSTUVWXYZ')
    .filter((letter) => letter <= lastLetter)
    .map((letter) => `Section${section}${letter}Slot`);

/** All departments share this slot, so its ID contains no department. */
const SHARED_SLOT = 'USPMessagesSlot';

const APP_SLOTS = {
  department: [
    'Section0ASlot',
    'Section1ASlot',
    'MainBannerSlot',
    'Section2ASlot',
    ...getSectionSlotNames(3, 'Q'),
  ],
};

/**
 * Slot names by shop and route. Some shops are listed with their country, such as `auralisin`. Only the web shop uses
 * `torvonew` and `default`.
 */
const departmentPageSlots: Readonly<Record<string, Readonly<Record<string, readonly string[]>>>> = {
  auralisin: APP_SLOTS,
  torvo: APP_SLOTS,
  nesterrain: APP_SLOTS,
  pemmiin: APP_SLOTS,
  torvonew: {
    department: [
      'DepartmentSlots',
      'HomePageRotatingBannerSlot',
      SHARED_SLOT,
      ...getSectionSlotNames(6, 'Z'),
    ],
  },
  default: {
    department: [
      'Section0ASlot',
      'DepartmentSlots',
      'HomePageRotatingBannerSlot',
      SHARED_SLOT,
      ...getSectionSlotNames(3, 'O'),
    ],
    brand: ['Section0ASlot', 'Section1BSlot', 'Section2ASlot', ...getSectionSlotNames(3, 'O')],
  },
};

/** Returns the page type in the IDs of the slots. It is empty for brand pages. `site` is the shop and its country. */
function getPageTypePrefix(site: string, route: string) {
  if (route === 'brand') return '';
  return site === 'nesterrain' ? 'DepartmentPage-' : 'DeptPage-';
}

/**
 * Returns the IDs of the slots that a page shows, such as `auralisin-DeptPage-kids-v2-Section0ASlot`. `did` is the ID
 * of the department or brand.
 */
export function getDepartmentSlotIds(concept: string, country: string, route: string, did: string) {
  const site = concept + country;
  const slotNames =
    departmentPageSlots[site]?.[route] ??
    departmentPageSlots[concept]?.[route] ??
    departmentPageSlots.default?.[route] ??
    [];
  // Torvo's kids department has the ID "tqkids", but its slots are named after "kids".
  const department = concept === 'torvo' && did === 'tqkids' ? 'kids' : did;
  const idPrefix = `${site}-${getPageTypePrefix(site, route)}${department}-v2-`;
  return slotNames.map((name) => (name === SHARED_SLOT ? `${site}-DeptPage-${name}` : idPrefix + name));
}

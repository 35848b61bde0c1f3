/** Lists the slots that a department page shows, in their order. The app hides all other slots of the page. */

/** Returns the names of a section's slots: one for each letter from A to `lastLetter`, such as `Section3ASlot`. */
const getSectionSlots = (section: number, lastLetter: string) =>
  Array.from('ABCDEFGHIJKLMNOPQRSTUVWXYZ')
    .filter((letter) => letter <= lastLetter)
    .map((letter) => `Section${section}${letter}Slot`);

/** All departments share this slot, so its ID contains no department. */
const USP_MESSAGES = 'USPMessagesSlot';

const APP_SLOTS = {
  department: [
    'Section0ASlot',
    'Section1ASlot',
    'MainBannerSlot',
    'Section2ASlot',
    ...getSectionSlots(3, 'Q'),
  ],
};

/**
 * Slots by shop and route. Some shops are listed with their country, such as `auralisin`. Only the web shop uses
 * `torvonew` and `default`.
 */
const departmentPageSlots: Readonly<Record<string, Readonly<Record<string, readonly string[]>>>> = {
  auralisin: APP_SLOTS,
  torvo: APP_SLOTS,
  nesterrain: APP_SLOTS,
  pemmiin: APP_SLOTS,
  torvonew: {
    department: ['DepartmentSlots', 'HomePageRotatingBannerSlot', USP_MESSAGES, ...getSectionSlots(6, 'Z')],
  },
  default: {
    department: [
      'Section0ASlot',
      'DepartmentSlots',
      'HomePageRotatingBannerSlot',
      USP_MESSAGES,
      ...getSectionSlots(3, 'O'),
    ],
    brand: ['Section0ASlot', 'Section1BSlot', 'Section2ASlot', ...getSectionSlots(3, 'O')],
  },
};

/** Returns the part of a slot's ID that names the kind of page. */
function getPageSegment(site: string, route: string) {
  if (route === 'brand') return '';
  return site === 'nesterrain' ? 'DepartmentPage-' : 'DeptPage-';
}

/** Returns the IDs of the slots that a page shows. `did` is the ID of the department or brand. */
export function getDepartmentSlotIds(concept: string, country: string, route: string, did: string) {
  const site = concept + country;
  const slots =
    departmentPageSlots[site]?.[route] ??
    departmentPageSlots[concept]?.[route] ??
    departmentPageSlots.default?.[route] ??
    [];
  // Torvo's kids department has the ID "tqkids", but its slots are named after "kids".
  const department = concept === 'torvo' && did === 'tqkids' ? 'kids' : did;
  const idPrefix = `${site}-${getPageSegment(site, route)}${department}-v2-`;
  return slots.map((slot) => (slot === USP_MESSAGES ? `${site}-DeptPage-${slot}` : idPrefix + slot));
}

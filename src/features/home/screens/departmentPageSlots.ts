/** Which slots a department page shows, and in which order. Others that the page holds stay hidden. */

/** One slot for each letter from A to the last. */
const getSectionSlots = (section: number, last: string) =>
  Array.from('ABCDEFGHIJKLMNOPQRSTUVWXYZ')
    .filter((letter) => letter <= last)
    .map((letter) => `Section${section}${letter}Slot`);

/** Shared by all departments, so its id names none. */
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

/** By shop, with or without its country, and by route. The last two are for pages that only the web shop has. */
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

function getPageSegment(site: string, route: string) {
  if (route === 'brand') return '';
  return site === 'nesterrain' ? 'DepartmentPage-' : 'DeptPage-';
}

export function getDepartmentSlotIds(concept: string, country: string, route: string, did: string) {
  const site = concept + country;
  const lists = [site, concept, 'default'].map((shop) => departmentPageSlots[shop]?.[route]);
  const department = concept === 'torvo' && did === 'tqkids' ? 'kids' : did;
  const start = `${site}-${getPageSegment(site, route)}${department}-v2-`;
  return (lists.find(Boolean) ?? []).map((slot) =>
    slot === USP_MESSAGES ? `${site}-DeptPage-${slot}` : start + slot,
  );
}

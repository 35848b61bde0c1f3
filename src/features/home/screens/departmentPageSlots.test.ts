import { getDepartmentSlotIds } from './departmentPageSlots';

test.each([
  [
    'begin with the shop, its country and the department',
    'auralis',
    'department',
    'kids',
    21,
    0,
    'auralisin-DeptPage-kids-v2-Section0ASlot',
  ],
  [
    'contain "DepartmentPage" in Nesterra',
    'nesterra',
    'department',
    'bedroom',
    21,
    2,
    'nesterrain-DepartmentPage-bedroom-v2-MainBannerSlot',
  ],
  [
    'contain "kids" instead of "tqkids" in Torvo',
    'torvo',
    'department',
    'tqkids',
    21,
    20,
    'torvoin-DeptPage-kids-v2-Section3QSlot',
  ],
  [
    'contain "tqkids" in other shops',
    'pemmi',
    'department',
    'tqkids',
    21,
    4,
    'pemmiin-DeptPage-tqkids-v2-Section3ASlot',
  ],
  [
    'contain no department if all departments share the slot',
    'other',
    'department',
    'kids',
    19,
    3,
    'otherin-DeptPage-USPMessagesSlot',
  ],
  [
    'contain no page type for a brand',
    'nesterra',
    'brand',
    'aroma',
    18,
    17,
    'nesterrain-aroma-v2-Section3OSlot',
  ],
  ["don't exist for a search page", 'torvo', 'search', 'kids', 0, 0, undefined],
])('the IDs of the slots on a page %s', (_, concept, route, did, count, index, id) => {
  const ids = getDepartmentSlotIds(concept, 'in', route, did);
  expect(ids).toHaveLength(count);
  expect(ids[index]).toBe(id);
});

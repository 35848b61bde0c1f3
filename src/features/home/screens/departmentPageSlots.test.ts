import { getDepartmentSlotIds } from './departmentPageSlots';

test.each([
  ['auralis', 'department', 'kids', 21, 0, 'auralisin-DeptPage-kids-v2-Section0ASlot'],
  ['nesterra', 'department', 'bedroom', 21, 2, 'nesterrain-DepartmentPage-bedroom-v2-MainBannerSlot'],
  ['torvo', 'department', 'tqkids', 21, 20, 'torvoin-DeptPage-kids-v2-Section3QSlot'],
  ['pemmi', 'department', 'tqkids', 21, 4, 'pemmiin-DeptPage-tqkids-v2-Section3ASlot'],
  ['other', 'department', 'kids', 19, 3, 'otherin-DeptPage-USPMessagesSlot'],
  ['nesterra', 'brand', 'aroma', 18, 17, 'nesterrain-aroma-v2-Section3OSlot'],
  ['torvo', 'search', 'kids', 0, 0, undefined],
])(
  'in %s, the %s page of %s has %i slots, and the one with index %i is %s',
  (concept, route, did, count, index, id) => {
    const ids = getDepartmentSlotIds(concept, 'in', route, did);
    expect(ids).toHaveLength(count);
    expect(ids[index]).toBe(id);
  },
);

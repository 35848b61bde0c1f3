/*
 * Maps the text of each exported type to the members that use it, and fails if the shared texts
 * aren't exactly the three expected ones.
 */
import * as actionTypes from './actionTypes';

test('no action type is in two groups of constants, except for the intentionally shared ones', () => {
  const groupsByType = new Map<string, string[]>();
  for (const [name, group] of Object.entries(actionTypes)) {
    // `Object.entries` would split a plain string constant into characters, so it is wrapped as
    // one member, `text`.
    const types: Readonly<Record<string, string>> = typeof group === 'string' ? { text: group } : group;
    for (const [member, type] of Object.entries(types)) {
      groupsByType.set(type, [...(groupsByType.get(type) ?? []), `${name}.${member}`]);
    }
  }

  expect(Object.fromEntries([...groupsByType].filter(([, members]) => members.length > 1))).toEqual({
    RESET: ['CART.RESET', 'HEADER_CART_REQUEST.RESET'],
    SHOW_GIFT_CARD_MODAL: ['GIFT_CARD_RECEIVER_DETAILS_MODAL.SHOW', 'GIFT_CARD_RESEND_SUCCESS_MODAL.SHOW'],
    HIDE_GIFT_CARD_MODAL: ['GIFT_CARD_RECEIVER_DETAILS_MODAL.HIDE', 'GIFT_CARD_RESEND_SUCCESS_MODAL.HIDE'],
  });
});

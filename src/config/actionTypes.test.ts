import * as actionTypes from './actionTypes';

test('an action reaches one group only, save where two are meant to move together', () => {
  const membersOf = new Map<string, string[]>();
  for (const [name, group] of Object.entries(actionTypes)) {
    const texts: Readonly<Record<string, string>> = typeof group === 'string' ? { text: group } : group;
    for (const [member, text] of Object.entries(texts)) {
      membersOf.set(text, [...(membersOf.get(text) ?? []), `${name}.${member}`]);
    }
  }

  expect(Object.fromEntries([...membersOf].filter(([, members]) => members.length > 1))).toEqual({
    RESET: ['CART.RESET', 'HEADER_CART_REQUEST.RESET'],
    SHOW_GIFT_CARD_MODAL: ['GIFT_CARD_RECEIVER_DETAILS_MODAL.SHOW', 'GIFT_CARD_RESEND_SUCCESS_MODAL.SHOW'],
    HIDE_GIFT_CARD_MODAL: ['GIFT_CARD_RECEIVER_DETAILS_MODAL.HIDE', 'GIFT_CARD_RESEND_SUCCESS_MODAL.HIDE'],
  });
});

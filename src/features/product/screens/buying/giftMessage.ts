import { removeScriptFromInput } from '@/services/formValidators';

/** Symbols and emojis that can't be printed on a gift card. */
const UNPRINTABLE_CHARACTERS =
  /[\u2011-\u26ff\u2700-\u27bf\ue000-\uf8ff]|[\u{1f000}-\u{1f7ff}]|[\u{1f910}-\u{1f9ff}]/gu;

export const cleanGiftMessage = (text = '') =>
  removeScriptFromInput(text.replace(UNPRINTABLE_CHARACTERS, ''));

/** Names under which the web shop uses this code. */
export { cleanGiftMessage as removeEmojisFromField };

import { removeScriptFromInput } from '@/services/formValidators';

/** Signs and small pictures that a printed card can't show. */
const UNPRINTABLE = /[\u2011-\u26ff\u2700-\u27bf\ue000-\uf8ff]|[\u{1f000}-\u{1f7ff}]|[\u{1f910}-\u{1f9ff}]/gu;

export const removeEmojisFromField = (text = '') => removeScriptFromInput(text.replace(UNPRINTABLE, ''));

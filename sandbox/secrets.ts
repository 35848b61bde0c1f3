/** What no record of a request may keep: it would open a card or a gift card. */

const SECRET_FIELDS = new Set([
  'cardNumber',
  'cardToken',
  'cvv',
  'ccnum',
  'ccvv',
  'pin',
  'store_card_token',
  'subscriptionId',
]);
const REPLACEMENT = 'left out';

const removeFormSecrets = (body: string) => {
  const form = new URLSearchParams(body);
  const found = [...form.keys()].filter((name) => SECRET_FIELDS.has(name));
  for (const name of found) form.set(name, REPLACEMENT);
  return found.length ? form.toString() : body;
};

/** The same body, JSON or a form, with its secrets left out by name: one that went elsewhere can still be found. */
export function removeSecrets(body: string) {
  try {
    return JSON.stringify(
      JSON.parse(body, (name, value) => (value && SECRET_FIELDS.has(name) ? REPLACEMENT : value)),
    );
  } catch {
    return removeFormSecrets(body);
  }
}

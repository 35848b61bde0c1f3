/** What no record of a request may keep: it would open a card or a gift card. */

const SECRETS = new Set([
  'cardNumber',
  'cardToken',
  'cvv',
  'ccnum',
  'ccvv',
  'pin',
  'store_card_token',
  'subscriptionId',
]);
const LEFT_OUT = 'left out';

const fromForm = (body: string) => {
  const form = new URLSearchParams(body);
  const found = [...form.keys()].filter((name) => SECRETS.has(name));
  for (const name of found) form.set(name, LEFT_OUT);
  return found.length ? form.toString() : body;
};

/** The same body, JSON or a form, with its secrets left out by name: one that went elsewhere can still be found. */
export function withoutSecrets(body: string) {
  try {
    return JSON.stringify(JSON.parse(body, (name, value) => (value && SECRETS.has(name) ? LEFT_OUT : value)));
  } catch {
    return fromForm(body);
  }
}

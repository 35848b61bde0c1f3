/** Removes secrets from requests before the sandbox records them, such as card numbers and PINs. */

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
  const secretFields = [...form.keys()].filter((name) => SECRET_FIELDS.has(name));
  for (const name of secretFields) form.set(name, REPLACEMENT);
  return secretFields.length ? form.toString() : body;
};

/**
 * Replaces the secrets in a request body, which is JSON or a form. Looks for the names of fields, not for numbers that
 * look like secrets. So a test still notices if the app sends a secret in a wrong field.
 */
export function removeSecrets(body: string) {
  try {
    return JSON.stringify(
      JSON.parse(body, (name, value) => (value && SECRET_FIELDS.has(name) ? REPLACEMENT : value)),
    );
  } catch {
    return removeFormSecrets(body);
  }
}

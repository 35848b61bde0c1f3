/** Test helper that sends requests as a signed-in shopper. */
import type { ConceptKey } from '@/config/settings';
import { sandbox } from '../../app';
import { findCart, sandboxData } from '../../sandboxData';
import { issueTokens } from '../../tokens';

/**
 * Signs in the first shopper, and returns functions that send requests as this shopper. Call it after starting a
 * scenario with a basket, because `requestCart` needs the shopper's cart.
 */
export function createTestShopper(concept: ConceptKey) {
  const [owner] = sandboxData.shoppers;
  const { access_token } = issueTokens(owner);
  const { code: cartId } = findCart(concept, { owner }) ?? {};
  const sitePath = `/www.${concept}.example`;
  /** Sends a GET request, or a POST request if there is a body: `URLSearchParams` as a form, other objects as JSON. */
  const request = async (path: string, body?: object) => {
    const response = await sandbox.request(`${sitePath}/kelvarashopscommercews/v3/${concept}in/en${path}`, {
      method: body ? 'POST' : 'GET',
      headers: { access_token },
      body: body instanceof URLSearchParams ? body.toString() : JSON.stringify(body),
    });
    return response.json();
  };
  return {
    request,
    cartId,
    requestCart: (path: string, body?: object) => request(`/users/current/carts/${cartId}${path}`, body),
    /** Returns the HTML of a page of the web shop, which expects the access token in the header `at`. */
    loadPage: async (path: string) =>
      (await sandbox.request(`${sitePath}/in/en${path}`, { headers: { at: access_token } })).text(),
  };
}

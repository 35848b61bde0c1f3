/** For tests: the first shopper in one of the shops, where a scenario has filled the basket. */
import type { ConceptKey } from '@/config/settings';
import { sandbox } from '../../app';
import { issueTokens } from '../../tokens';
import { findCart, world } from '../../world';

export function createTestShopper(concept: ConceptKey) {
  const [owner] = world.shoppers;
  const { access_token } = issueTokens(owner);
  const { code } = findCart(concept, { owner }) ?? {};
  const host = `/www.${concept}.example`;
  /** A form goes as the app sends it, anything else as JSON. */
  const ask = async (path: string, body?: object) => {
    const answer = await sandbox.request(`${host}/kelvarashopscommercews/v3/${concept}in/en${path}`, {
      method: body ? 'POST' : 'GET',
      headers: { access_token },
      body: body instanceof URLSearchParams ? body.toString() : JSON.stringify(body),
    });
    return answer.json();
  };
  return {
    ask,
    code,
    ofCart: (path: string, body?: object) => ask(`/users/current/carts/${code}${path}`, body),
    page: async (path: string) =>
      (await sandbox.request(`${host}/in/en${path}`, { headers: { at: access_token } })).text(),
  };
}

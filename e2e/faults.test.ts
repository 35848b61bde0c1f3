import { getReceivedRequests, loadScenario, openApp, simulateFault, stopBrowserAndSandbox } from './browser';

beforeEach(() => loadScenario('default'));
afterAll(stopBrowserAndSandbox);

test.each(['before', 'after'])(
  'if the connection is lost %s a request is processed, only that request fails',
  async (drop) => {
    const page = await openApp('/sandbox');
    /** Returns the status of the response, or undefined if the request fails. */
    const requestCart = (method: string) =>
      page.evaluate(async (method) => {
        const response = await fetch('/www.auralis.example/in/en/cart', { method }).catch(() => undefined);
        return response?.text().then(() => response.status);
      }, method);
    for (const method of ['GET', 'POST']) {
      // After this request, the browser keeps its connection open for the next one.
      await requestCart('GET');
      const previousCount = (await getReceivedRequests('/cart')).length;
      await simulateFault({ match: '/cart', times: 1, drop });
      expect(await requestCart(method)).toBeUndefined();
      expect(await getReceivedRequests('/cart')).toHaveLength(previousCount + 1);
      expect(await requestCart('GET')).toBe(200);
    }
  },
);

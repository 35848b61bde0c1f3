import { closeAll, getReceivedRequests, loadScenario, openApp, simulateFault } from './browser';

beforeEach(() => loadScenario('default'));
afterAll(closeAll);

test.each(['before', 'after'])('one line lost %s the work is one request that fails', async (drop) => {
  const page = await openApp('/sandbox');
  const ask = (method: string) =>
    page.evaluate(async (method) => {
      const answer = await fetch('/www.auralis.example/in/en/cart', { method }).catch(() => undefined);
      return answer?.text().then(() => answer.status);
    }, method);
  for (const method of ['GET', 'POST']) {
    // The browser keeps the line open for the next request.
    await ask('GET');
    const before = (await getReceivedRequests('/cart')).length;
    await simulateFault({ match: '/cart', times: 1, drop });
    expect(await ask(method)).toBeUndefined();
    expect(await getReceivedRequests('/cart')).toHaveLength(before + 1);
    expect(await ask('GET')).toBe(200);
  }
});

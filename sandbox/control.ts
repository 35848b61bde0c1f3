/** The sandbox's own addresses: known states, faults on demand, and what the services and SDKs were told. */
import { Hono } from 'hono';
import { html } from 'hono/html';
import { type BasketScenario, basketScenarios } from './baskets';
import { VOUCHERS } from './business/vouchers';
import { catalogue } from './catalogue';
import { barcodeOf, barsOf } from './catalogue/barcodes';
import { samples } from './catalogue/samples';
import { checkoutScenarios } from './checkoutScenarios';
import { addFault, clearFaults, type Fault } from './faults';
import { GIFT_CARD_PIN } from './giftCards';
import { paymentScenarios } from './paymentScenarios';
import { scenarioNames, startFrom } from './scenarios';
import { shops } from './shops';
import { world } from './world';

interface RecordedRequest {
  method: string;
  url: string;
  headers: Record<string, string>;
  body: string;
}
interface SdkEvent {
  sdk: string;
  name: string;
  data: unknown;
}

let recordedRequests: RecordedRequest[] = [];
let sdkEvents: SdkEvent[] = [];

const MAX_RECORDED_REQUESTS = 5000;
export function recordRequest(request: RecordedRequest) {
  if (recordedRequests.push(request) > MAX_RECORDED_REQUESTS) recordedRequests.shift();
}

const shopList = Object.values(shops);

const renderScenarioButton = (name: string) => html`<button data-scenario="${name}">${name}</button>`;
const renderScenarioTable = (all: Readonly<Record<string, BasketScenario>>) => html`<table>
  ${Object.entries(all).map(([name, { description: shows }]) => html`<tr><td>${renderScenarioButton(name)}</td><td>${shows}</td></tr>`)}
</table>`;

/** Large enough for a phone's camera, held before the screen. */
const renderBarcode = (
  code = '',
) => html`<svg viewBox="-9 0 113 34" width="226" role="img" aria-label="${barcodeOf(code)}">
  ${[...barsOf(barcodeOf(code))].map((bar, at) => (bar === '1' ? html`<rect x="${at}" width="1" height="34" />` : ''))}
</svg>`;

const renderPage = () => html`<!doctype html>
<html lang="en">
  <meta charset="utf-8" />
  <meta name="viewport" content="width=device-width" />
  <title>Sandbox</title>
  <style>
    body { font: 16px/1.5 system-ui, sans-serif; max-width: 44rem; margin: 2rem auto; padding: 0 1rem; color: #222 }
    button { font: inherit; min-height: 44px; margin: 0 .5rem .5rem 0; padding: 0 1rem; border: 1px solid #bbb; border-radius: 8px; background: #fff; cursor: pointer; white-space: nowrap }
    input, select { font: inherit; min-height: 44px; padding: 0 .6rem; border: 1px solid #bbb; border-radius: 8px; box-sizing: border-box }
    label { display: inline-block; margin: 0 .5rem .8rem 0; font-size: .85rem } label * { display: block }
    th { text-align: left; font-size: .8rem } td { padding: .2rem .8rem .2rem 0; font-size: .9rem; vertical-align: top }
    code { overflow-wrap: anywhere; font-size: .8rem } li { margin-bottom: .3rem }
  </style>
  <h1>Sandbox</h1>
  <p>This server plays every outside service of the app. Nothing leaves this machine.</p>
  <h2>Start from a known state</h2>
  ${scenarioNames.filter((name) => !basketScenarios[name] && !checkoutScenarios[name] && !paymentScenarios[name]).map(renderScenarioButton)}
  <h3>With a basket</h3>
  ${renderScenarioTable(basketScenarios)}
  <p>Sign in, and it is there. A guest finds it as soon as anything goes into the basket.</p>
  <h3>At the checkout</h3>
  ${renderScenarioTable(checkoutScenarios)}
  <h3>At the payment</h3>
  ${renderScenarioTable(paymentScenarios)}
  <p>Sign in and check out. Baskets keep their numbers, so that another state can also come up while the app is open.</p>
  <h2>Make a fault</h2>
  <form>
    <label>Part of the address <input name="match" required placeholder="oauth/token" /></label>
    <label>Times <input name="times" type="number" min="1" value="1" style="width:5rem" /></label>
    <label>Status <input name="status" type="number" min="200" max="599" placeholder="503" style="width:6rem" /></label>
    <label>Late by (ms) <input name="delayMs" type="number" min="0" style="width:7rem" /></label>
    <label>Drop the line
      <select name="drop"><option value="">no</option><option value="before">before the work</option><option value="after">after the work</option></select></label>
    <button>Make it</button>
  </form>
  <p role="status"></p>
  <h2>Open a product that shows</h2>
  <table>
    <tr><td></td>${shopList.map(({ name }) => html`<th>${name}</th>`)}</tr>
    ${samples.map(
      ({ shows, codes }) =>
        html`<tr><td>${shows}</td>${shopList.map(({ concept, name }) => {
          const code = codes[concept];
          return html`<td>${code ? html`<a href="/in/en/p/${code}" aria-label="${shows}, ${name}">${code}</a>` : ''}</td>`;
        })}</tr>`,
    )}
  </table>
  <p>Each opens in the app of its own shop only.</p>
  <h2>Scan a tag</h2>
  <table>${shopList.map(({ concept, name }) => {
    const code = catalogue[concept].products[0]?.sizes[0]?.code;
    return html`<tr><td>${name}</td><td>${renderBarcode(code)}<br /><code>${barcodeOf(code ?? '')}</code></td></tr>`;
  })}</table>
  <h2>Try a voucher</h2>
  <table>${VOUCHERS.map(({ code, text }) => html`<tr><td><code>${code}</code></td><td>${text}</td></tr>`)}</table>
  <h2>Pay</h2>
  <table>
    <tr><td><code>4111 1111 1111 1111</code></td><td>A credit card with an offer from ₹2,499 on</td></tr>
    <tr><td><code>5555 5555 5555 4444</code></td><td>A debit card with an offer from ₹999 on</td></tr>
    <tr><td><code>asha@bank</code></td><td>A UPI address, like any other but those at <code>@nobody</code></td></tr>
    ${world.giftCards.map(
      ({ number, balance, problem }) =>
        html`<tr><td><code>${number}</code></td><td>A gift card${problem ? ` that is refused: ${problem}` : ` of ₹${balance}`}</td></tr>`,
    )}
  </table>
  <p>Any other card works too. The PIN of gift cards is ${GIFT_CARD_PIN}. What the bank says is chosen on its page.</p>
  <h2>Last requests</h2>
  <ol reversed>
    ${recordedRequests
      .slice(-20)
      .reverse()
      .map(({ method, url }) => html`<li><code>${method} ${url}</code></li>`)}
  </ol>
  <p>Everything: <a href="/sandbox/received">requests</a>, <a href="/sandbox/events">events of the SDKs</a>.</p>
  <script>
    const post = async (what, body) => {
      const answer = await fetch('/sandbox/' + what, { method: 'POST', body: JSON.stringify(body) });
      document.querySelector('[role=status]').textContent = await answer.text();
    };
    for (const button of document.querySelectorAll('[data-scenario]'))
      button.onclick = () => post('reset', { scenario: button.dataset.scenario });
    document.querySelector('form').onsubmit = (event) => {
      event.preventDefault();
      const filled = [...new FormData(event.target)].filter(([, value]) => value);
      const numbers = ['times', 'status', 'delayMs'];
      post('fault', Object.fromEntries(filled.map(([name, value]) => [name, numbers.includes(name) ? Number(value) : value])));
    };
  </script>
</html>`;

export const controlRoutes = new Hono()
  .get('/', (c) => c.html(renderPage()))
  .post('/reset', async (c) => {
    const { scenario = 'default' } = await c.req
      .json<{ scenario?: string }>()
      .catch(() => ({ scenario: undefined }));
    if (!scenarioNames.includes(scenario)) return c.json({ error: 'unknown scenario', scenarioNames }, 400);
    startFrom(scenario);
    clearFaults();
    recordedRequests = [];
    sdkEvents = [];
    return c.json({ scenario });
  })
  .post('/fault', async (c) => {
    const { times = 1, ...fault } = await c.req.json<Fault>();
    if (!fault.match) return c.json({ error: 'match: part of the address' }, 400);
    addFault({ ...fault, times });
    return c.json({ ...fault, times });
  })
  .get('/received', (c) =>
    c.json(recordedRequests.filter(({ url }) => url.includes(c.req.query('match') ?? ''))),
  )
  .get('/events', (c) => {
    const name = c.req.query('name');
    return c.json(name ? sdkEvents.filter((event) => event.name === name) : sdkEvents);
  })
  .post('/events', async (c) => {
    sdkEvents.push(...(await c.req.json<SdkEvent[]>()));
    return c.body(null, 204);
  });

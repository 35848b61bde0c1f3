/**
 * The page `/sandbox`, and the requests that control the sandbox. They start scenarios, add faults, and return what the
 * app has sent to the services and SDKs.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';
import { type BasketScenario, basketScenarios } from './basketScenarios';
import { VOUCHERS } from './business/vouchers';
import { catalogue } from './catalogue';
import { createBarcode, getBars } from './catalogue/barcodes';
import { samples } from './catalogue/samples';
import { checkoutScenarios } from './checkoutScenarios';
import { addFault, clearFaults, type Fault } from './faults';
import { GIFT_CARD_PIN } from './giftCards';
import { paymentScenarios } from './paymentScenarios';
import { sandboxData } from './sandboxData';
import { scenarioNames, startScenario } from './scenarios';
import { shops } from './shops';

interface RecordedRequest {
  method: string;
  url: string;
  headers: Record<string, string>;
  body: string;
}
/** An event that the app reported to an analytics or marketing SDK. */
interface SdkEvent {
  sdk: string;
  name: string;
  data: unknown;
}

let recordedRequests: RecordedRequest[] = [];
let sdkEvents: SdkEvent[] = [];

const MAX_RECORDED_REQUESTS = 5000;
/** Records a request, for `/sandbox/received`. If there are too many, forgets the oldest one. */
export function recordRequest(request: RecordedRequest) {
  if (recordedRequests.push(request) > MAX_RECORDED_REQUESTS) recordedRequests.shift();
}

const shopList = Object.values(shops);
const describedScenarios = { ...basketScenarios, ...checkoutScenarios, ...paymentScenarios };
const otherScenarioNames = scenarioNames.filter((name) => !(name in describedScenarios));

const renderScenarioButton = (name: string) => html`<button data-scenario="${name}">${name}</button>`;
const renderScenarioTable = (scenarios: Readonly<Record<string, BasketScenario>>) => html`<table>
  ${Object.entries(scenarios).map(([name, { description }]) => html`<tr><td>${renderScenarioButton(name)}</td><td>${description}</td></tr>`)}
</table>`;

/** Renders a barcode that is large enough to scan from the screen with a phone. */
const renderBarcode = (
  barcode: string,
) => html`<svg viewBox="-9 0 113 34" width="226" role="img" aria-label="${barcode}">
  ${[...getBars(barcode)].map((bar, x) => (bar === '1' ? html`<rect x="${x}" width="1" height="34" />` : ''))}
</svg>`;

const renderControlPage = () => html`<!doctype html>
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
  <h2>Start a scenario</h2>
  ${otherScenarioNames.map(renderScenarioButton)}
  <h3>Basket</h3>
  ${renderScenarioTable(basketScenarios)}
  <p>Signed-in shoppers see the products at once. Guests see them after they add their first product.</p>
  <h3>Checkout</h3>
  ${renderScenarioTable(checkoutScenarios)}
  <h3>Payment</h3>
  ${renderScenarioTable(paymentScenarios)}
  <p>Sign in and check out. You can also start another scenario while the app is open, because baskets keep their IDs.</p>
  <h2>Add a fault</h2>
  <form>
    <label>Part of the URL <input name="match" required placeholder="oauth/token" /></label>
    <label>Requests <input name="times" type="number" min="1" value="1" style="width:5rem" /></label>
    <label>Status <input name="status" type="number" min="200" max="599" placeholder="503" style="width:6rem" /></label>
    <label>Delay (ms) <input name="delayMs" type="number" min="0" style="width:7rem" /></label>
    <label>Drop the connection
      <select name="drop"><option value="">no</option><option value="before">before handling the request</option><option value="after">after handling the request</option></select></label>
    <button>Add</button>
  </form>
  <p role="status"></p>
  <h2>Open a sample product</h2>
  <table>
    <tr><td></td>${shopList.map(({ name }) => html`<th>${name}</th>`)}</tr>
    ${samples.map(
      ({ label, codes }) =>
        html`<tr><td>${label}</td>${shopList.map(({ concept, name }) => {
          const code = codes[concept];
          return html`<td>${code ? html`<a href="/in/en/p/${code}" aria-label="${label}, ${name}">${code}</a>` : ''}</td>`;
        })}</tr>`,
    )}
  </table>
  <p>Each link works only in the app of its own shop.</p>
  <h2>Scan a barcode</h2>
  <table>${shopList.map(({ concept, name }) => {
    const barcode = createBarcode(catalogue[concept].products[0]?.sizes[0]?.code ?? '');
    return html`<tr><td>${name}</td><td>${renderBarcode(barcode)}<br /><code>${barcode}</code></td></tr>`;
  })}</table>
  <h2>Try a voucher</h2>
  <table>${VOUCHERS.map(({ code, text }) => html`<tr><td><code>${code}</code></td><td>${text}</td></tr>`)}</table>
  <h2>Pay</h2>
  <table>
    <tr><td><code>4111 1111 1111 1111</code></td><td>A credit card with a discount on orders of ₹2,499 or more</td></tr>
    <tr><td><code>5555 5555 5555 4444</code></td><td>A debit card with a discount on orders of ₹999 or more</td></tr>
    <tr><td><code>asha@bank</code></td><td>A UPI ID. Any other works too, except those that end with <code>@nobody</code></td></tr>
    ${sandboxData.giftCards.map(
      ({ number, balance, problem }) =>
        html`<tr><td><code>${number}</code></td><td>A gift card${problem ? ` that the backend refuses: ${problem}` : ` with ₹${balance}`}</td></tr>`,
    )}
  </table>
  <p>Any other card works too. The PIN of gift cards is ${GIFT_CARD_PIN}. Approve or decline the payment on the bank's page.</p>
  <h2>Last requests</h2>
  <ol reversed>
    ${recordedRequests
      .slice(-20)
      .reverse()
      .map(({ method, url }) => html`<li><code>${method} ${url}</code></li>`)}
  </ol>
  <p>Show all <a href="/sandbox/received">requests</a> or <a href="/sandbox/events">SDK events</a>.</p>
  <script>
    const post = async (path, body) => {
      const response = await fetch('/sandbox/' + path, { method: 'POST', body: JSON.stringify(body) });
      document.querySelector('[role=status]').textContent = await response.text();
    };
    for (const button of document.querySelectorAll('[data-scenario]'))
      button.onclick = () => post('reset', { scenario: button.dataset.scenario });
    document.querySelector('form').onsubmit = (event) => {
      event.preventDefault();
      const filledFields = [...new FormData(event.target)].filter(([, value]) => value);
      const numberFields = ['times', 'status', 'delayMs'];
      post('fault', Object.fromEntries(filledFields.map(([name, value]) => [name, numberFields.includes(name) ? Number(value) : value])));
    };
  </script>
</html>`;

export const controlRoutes = new Hono()
  .get('/', (c) => c.html(renderControlPage()))
  .post('/reset', async (c) => {
    const { scenario = 'default' } = await c.req
      .json<{ scenario?: string }>()
      .catch(() => ({ scenario: undefined }));
    if (!scenarioNames.includes(scenario)) return c.json({ error: 'unknown scenario', scenarioNames }, 400);
    startScenario(scenario);
    clearFaults();
    recordedRequests = [];
    sdkEvents = [];
    return c.json({ scenario });
  })
  .post('/fault', async (c) => {
    const { times = 1, ...fault } = await c.req.json<Fault>();
    if (!fault.match) return c.json({ error: 'match must be part of a URL' }, 400);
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

/**
 * Simulates the bank's payment page, on which the shopper approves or declines a payment. The sandbox uses the same
 * page for cards, net banking, wallets, instalments, pay later and UPI apps. The page reports the result to the app in
 * the same way as the payment gateway.
 */
import { Hono } from 'hono';
import { html, raw } from 'hono/html';
import { approvePaymentAndPlaceOrder, findTransaction } from '../business/transactions';
import { DROPPED_RESPONSE_HEADER } from '../faults';
import { shops } from '../shops';

export const BANK_HOST = 'secure.pay.example';
export const BANK_PAGE = `https://${BANK_HOST}/pay`;

/**
 * The page's buttons: each has a label, and the script that runs after a tap. The scripts use the functions of
 * `createPageScript`.
 */
const USUAL_BUTTONS = [
  ['Approve', 'await pay(); reportToApp(SUCCESS)'],
  ['Decline', 'reportToApp(FAILURE)'],
  ['Cancel', "reportToApp('onBackApprove')"],
] as const;
const EDGE_CASE_BUTTONS = [
  ['Approve, but respond after 8 seconds', 'await pay(); await wait(8000); reportToApp(SUCCESS)'],
  ['Approve, and report it twice', 'await pay(); reportToApp(SUCCESS); reportToApp(SUCCESS)'],
  ['Approve, then drop the connection', 'await pay({ isResponseLost: true })'],
  ['Never respond', 'await new Promise(() => {})'],
  ['Close the page', "reportToApp('onPaymentTerminate')"],
] as const;

const PAGE_CSS = `
html{scrollbar-width:none}
body{font:16px/1.5 system-ui,sans-serif;margin:0;color:#1d2433;background:#f3f5f9}
header{display:flex;align-items:center;gap:4px;padding:4px 8px;background:#1b3a6b;color:#fff;font-weight:600}
header button{all:unset;box-sizing:border-box;width:44px;height:44px;font-size:28px;text-align:center;cursor:pointer}
main{max-width:26rem;margin:auto;padding:24px 16px}
section{padding:20px 16px;border-radius:12px;background:#fff;box-shadow:0 1px 3px #0002}
h1{margin:0;font-size:32px}p{margin:4px 0 16px;color:#4b5568}h2{margin:28px 0 8px;font-size:14px;color:#4b5568}
main button{display:block;width:100%;min-height:48px;margin-top:8px;border:1px solid #b9c2d3;border-radius:8px;background:#fff;color:inherit;font:inherit;cursor:pointer}
main button.main{border:0;background:#1b3a6b;color:#fff;font-weight:600}
button:focus-visible{outline:3px solid #f0a020}[role=status]:not(:empty){margin:16px 0 0}`;

/** Returns the script of the bank's page. It reports every event to the app, together with the fields of `payment`. */
const createPageScript = (payment: object) => `
const payment = ${JSON.stringify(payment).replaceAll('<', '\\u003c')};
const SUCCESS = 'onPaymentSuccess', FAILURE = 'onPaymentFailure';
const message = document.querySelector('[role=status]');
const reportToApp = (eventType) => {
  const error_Message = eventType === FAILURE ? 'The bank declined the payment' : undefined;
  message.textContent = eventType === SUCCESS ? 'Paid.' : (error_Message ?? 'Going back to the shop.');
  window.ReactNativeWebView?.postMessage(JSON.stringify({ ...payment, eventType, error_Message }));
};
const wait = (ms) => new Promise((resolve) => setTimeout(resolve, ms));
const pay = async ({ isResponseLost = false } = {}) => {
  const response = await fetch(location.href, { method: 'POST', body: new URLSearchParams({ isResponseLost }) });
  if (!response.ok) throw new Error(FAILURE);
};
const runButtonScript = async (script) => {
  for (const button of document.querySelectorAll('main button')) button.disabled = true;
  message.textContent = 'One moment…';
  try { await script(); } catch (error) {
    if (error.message === FAILURE) reportToApp(FAILURE);
    else message.textContent = 'No connection. Go back to the shop.';
  }
};`;

const renderButton = ([label, script]: readonly [string, string]) =>
  html`<button class="${label === 'Approve' ? 'main' : ''}" onclick="runButtonScript(async () => {${script}})">${label}</button>`;

export const bank = new Hono()
  .get('/pay', (c) => {
    const { txnid = '', amount = '' } = c.req.query();
    const transaction = findTransaction(txnid);
    const isPayable = transaction && !transaction.isPaid && Number(amount) === transaction.amount;
    const reasonNotPayable = transaction?.isPaid
      ? 'This order has already been paid.'
      : 'The shop didn’t request a payment of this amount.';
    return c.html(html`<!doctype html><html lang="en-IN">
<meta charset="utf-8"><meta name="viewport" content="width=device-width,initial-scale=1">
<title>Your bank</title><style>${raw(PAGE_CSS)}</style>
<header><button aria-label="Back to the shop" onclick="reportToApp('onBackButton')">‹</button>Your bank</header>
<main><section>${
      isPayable
        ? html`<h1>₹${transaction.amount.toLocaleString('en-IN', { minimumFractionDigits: 2 })}</h1>
    <p>to ${shops[transaction.concept].name}, order ${txnid}</p>${USUAL_BUTTONS.map(renderButton)}
    <h2>Or test an edge case</h2>${EDGE_CASE_BUTTONS.map(renderButton)}`
        : html`<h1>Nothing to pay</h1><p>${reasonNotPayable}</p>`
    }<p role="status"></p></section></main>
<script>${raw(createPageScript({ txnid, amount, mode: transaction?.payMode }))}</script></html>`);
  })
  .post('/pay', async (c) => {
    const { txnid = '', amount } = c.req.query();
    const isPaid = approvePaymentAndPlaceOrder(txnid, Number(amount));
    const { isResponseLost } = await c.req.parseBody();
    if (isResponseLost === 'true') return c.body(null, 502, { [DROPPED_RESPONSE_HEADER]: 'yes' });
    return isPaid ? c.json({ status: 'paid' }) : c.json({ status: 'refused' }, 409);
  });

/**
 * The bank's own page, on which a shopper approves a payment. It stands for cards, net banking, wallets, instalments,
 * pay later and UPI apps alike, and tells the app about it as the gateway's browser does.
 */
import { Hono } from 'hono';
import { html, raw } from 'hono/html';
import { approve, findTransaction } from '../business/transactions';
import { LOST } from '../faults';
import { shops } from '../shops';

export const BANK_HOST = 'secure.pay.example';
export const BANK_PAGE = `https://${BANK_HOST}/pay`;

/** What each button does, in the words of the page's script. */
const USUAL_BUTTONS = [
  ['Approve', 'await pay(); tell(success)'],
  ['Decline', 'tell(failure)'],
  ['Cancel', "tell('onBackApprove')"],
] as const;
const EDGE_CASE_BUTTONS = [
  ['Approve, but answer after 8 seconds', 'await pay(); await wait(8000); tell(success)'],
  ['Approve, and say so twice', 'await pay(); tell(success); tell(success)'],
  ['Approve, and lose the line', "await pay('lose')"],
  ['Never answer', 'await new Promise(() => {})'],
  ['Close the page', "tell('onPaymentTerminate')"],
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

const createScript = (payment: object) => `
const payment = ${JSON.stringify(payment).replaceAll('<', '\\u003c')};
const success = 'onPaymentSuccess', failure = 'onPaymentFailure';
const message = document.querySelector('[role=status]');
const tell = (eventType) => {
  const error_Message = eventType === failure ? 'The bank declined the payment' : undefined;
  message.textContent = eventType === success ? 'Paid.' : (error_Message ?? 'Back to the shop.');
  window.ReactNativeWebView?.postMessage(JSON.stringify({ ...payment, eventType, error_Message }));
};
const wait = (time) => new Promise((resolve) => setTimeout(resolve, time));
const pay = async (line = '') => {
  const answer = await fetch(location.href, { method: 'POST', body: new URLSearchParams({ line }) });
  if (!answer.ok) throw new Error(failure);
};
const doing = async (work) => {
  for (const button of document.querySelectorAll('main button')) button.disabled = true;
  message.textContent = 'One moment…';
  try { await work(); } catch (error) {
    if (error.message === failure) tell(failure);
    else message.textContent = 'No connection. Go back to the shop.';
  }
};`;

export const bank = new Hono()
  .get('/pay', (c) => {
    const { txnid = '', amount = '' } = c.req.query();
    const found = findTransaction(txnid);
    const isOpen = found && !found.isPaid && Number(amount) === found.amount;
    const button = ([label, work]: readonly [string, string]) =>
      html`<button class="${work === USUAL_BUTTONS[0][1] ? 'main' : ''}" onclick="doing(async () => {${work}})">${label}</button>`;
    return c.html(html`<!doctype html><html lang="en-IN">
<meta charset="utf-8"><meta name="viewport" content="width=device-width,initial-scale=1">
<title>Your bank</title><style>${raw(PAGE_CSS)}</style>
<header><button aria-label="Back to the shop" onclick="tell('onBackButton')">‹</button>Your bank</header>
<main><section>${
      isOpen
        ? html`<h1>₹${found.amount.toLocaleString('en-IN', { minimumFractionDigits: 2 })}</h1>
    <p>to ${shops[found.concept].name}, order ${txnid}</p>${USUAL_BUTTONS.map(button)}
    <h2>Or let something odd happen</h2>${EDGE_CASE_BUTTONS.map(button)}`
        : html`<h1>No payment here</h1><p>${found?.isPaid ? 'This one has been paid already.' : 'The shop asked for none, or for another sum.'}</p>`
    }<p role="status"></p></section></main>
<script>${raw(createScript({ txnid, amount, mode: found?.payMode }))}</script></html>`);
  })
  .post('/pay', async (c) => {
    const { txnid = '', amount } = c.req.query();
    const isPaid = approve(txnid, Number(amount));
    const { line } = await c.req.parseBody();
    if (line === 'lose') return c.body(null, 502, { [LOST]: 'yes' });
    return isPaid ? c.json({ status: 'paid' }) : c.json({ status: 'refused' }, 409);
  });

/** The web shop's pages with information (membership, terms, privacy, help, stores), and the form for reviews. */
import { type Context, Hono } from 'hono';
import { html } from 'hono/html';
import { settings } from '../../../settings/sandbox';
import { DELIVERY_CHARGES } from '../../business/basket';
import { getAllStores } from '../../business/delivery';
import { addReview } from '../../business/reviews';
import { findProduct } from '../../catalogue';
import type { Shop } from '../../shops';
import { formatRupees } from '../commerce/products/price';
import { getBannerUrl } from '../images';
import { renderProductImage, showNotFound } from './components';
import { type Html, renderPage } from './layout';
import { toPagePath, toSandboxPath } from './paths';
import type { WebShopEnv } from './visitor';

type Section = readonly [heading: string, text: string];

const TERMS: readonly Section[] = [
  [
    'Your order',
    'We accept your order when we send it. Until then, you can cancel it without giving a reason.',
  ],
  [
    'Prices',
    'All prices are in rupees and include taxes. If a price was clearly wrong, we contact you before we send your order.',
  ],
  [
    'Delivery',
    'Parcels arrive within two to five days. Furniture is delivered on a day that you choose, by two people who carry it in.',
  ],
  [
    'Returns',
    'You can return most products within 15 days, unworn and with their tags. Innerwear and beauty products can’t be returned.',
  ],
];

const PRIVACY: readonly Section[] = [
  [
    'What we store',
    'Your name, number, addresses and orders, because we need them to deliver what you order.',
  ],
  ['What we don’t store', 'Your card numbers. They go directly to the bank.'],
  ['Who sees your data', 'The courier sees your address and number. We don’t sell your data.'],
  ['Your rights', 'You can ask us for a copy of your data. To delete your account, open your profile page.'],
];

const HELP: readonly Section[] = [
  [
    'What does delivery cost?',
    `A parcel costs ${formatRupees(DELIVERY_CHARGES.parcel)}. From ${formatRupees(DELIVERY_CHARGES.freeFrom)} on, it is free. Furniture delivery is charged separately: your basket shows the price.`,
  ],
  ['Where is my order?', 'Open Orders in your account to see when it will arrive.'],
  [
    'How do I return something?',
    'Call us to choose a day. A courier collects the return, and you get your money back within five days.',
  ],
  ['Can I change my address?', 'Yes, until we have packed your order. Call us and we will change it.'],
  ['Do you deliver to my pincode?', 'Most likely: we deliver to more than 19,000 pincodes.'],
];

const CLICK_AND_COLLECT: readonly Section[] = [
  ['Choose your store', 'It is free. Choose Click & Collect at the checkout, and then a store near you.'],
  ['Collect your order', 'If you order before noon, your order is ready after 5 pm. Bring the order number.'],
  ['Take your time', 'We keep your order for seven days.'],
];

const KELVARA_CARD: readonly Section[] = [
  ['5% back', 'On everything you buy in our four shops, as points at the end of each month.'],
  ['No fees', 'No joining fee and no yearly fee.'],
  ['Ready in ten minutes', 'Ask at the till of any store, and bring an identity card.'],
];

const NOTIFICATIONS: readonly Section[] = [
  ['No new notifications', 'You will find updates about your orders and lower prices here.'],
];

const showTextPage = (c: Context<WebShopEnv>, title: string, sections: readonly Section[]) =>
  renderPage(
    c,
    title,
    html`<article class="plain"><h1>${title}</h1>${sections.map(
      ([heading, text]) => html`<h2>${heading}</h2><p>${text}</p>`,
    )}</article>`,
  );

const getMembershipBenefits = ({ name }: Shop): readonly Section[] => [
  ['Lower prices', `Members pay less on many ${name} products, every day.`],
  ['Free delivery', 'We deliver every parcel for free.'],
  ['Early access', 'Our sales start a day earlier for members.'],
];

function showMembership(c: Context<WebShopEnv>) {
  const { shop, shopper } = c.var;
  const { concept, name, membershipName } = shop;
  if (!membershipName) return showNotFound(c);
  const bannerUrl = getBannerUrl({
    concept,
    background: 'deep',
    items: [['memberCard', 'multicolour']],
    title: `${name} ${membershipName}`,
    subtitle: 'A year of better prices',
    width: 358,
    height: 240,
  });
  return renderPage(
    c,
    `${name} ${membershipName}`,
    html`<div class="plain"><img src="${toSandboxPath(bannerUrl)}" width="358" height="240" style="width:100%;height:auto;border-radius:var(--corner)" alt="${name} ${membershipName}">
    ${getMembershipBenefits(shop).map(([heading, text]) => html`<h2>${heading}</h2><p>${text}</p>`)}
    ${
      shopper?.memberOf.includes(concept)
        ? html`<p class="card bright"><b>You are a member</b>You already see the lower prices.</p>`
        : html`<a class="button" href="${toPagePath(shop, '/search?q=*')}">See member prices</a>`
    }</div>`,
  );
}

const RATINGS = [1, 2, 3, 4, 5];

/**
 * Shows the review form. The product's code is in the path or in the query. After the form has been submitted, the
 * page's script sends the message "reviewSubmitted" to the app, which then closes the page.
 */
function showReviewForm(c: Context<WebShopEnv>) {
  const { shop, shopper } = c.var;
  const [codeInPath] = c.req.path.match(/\d{5,}/) ?? [];
  const product = findProduct(codeInPath ?? c.req.query('productCode') ?? '');
  const productSummary: Html | string = product
    ? html`<div class="row">${renderProductImage(product, shop)}<div><b>${product.brand}</b><br>${product.name}</div></div>`
    : '';
  return renderPage(
    c,
    'Write a review',
    html`<form class="plain" method="post" action="${toPagePath(shop, '/webviewreviews')}" data-app-message="reviewSubmitted">
      <h1>Write a review</h1>${productSummary}
      <input type="hidden" name="style" value="${product?.style ?? ''}">
      <fieldset class="pick-stars" aria-label="Rating">${RATINGS.map(
        (stars) =>
          html`<label><input type="radio" name="stars" value="${stars}" required aria-label="${stars} of 5">★</label>`,
      )}</fieldset>
      <label class="field">Your name<input name="author" required value="${shopper?.firstName ?? ''}"></label>
      <label class="field">Title<input name="title" required></label>
      <label class="field">Your review<textarea name="text" rows="5" required></textarea></label>
      <button class="button" style="width:100%">Send review</button></form>`,
  );
}

async function saveReviewForm(c: Context<WebShopEnv>) {
  const {
    style = '',
    stars,
    author = '',
    title = '',
    text = '',
  } = await c.req.parseBody<Record<string, string>>();
  const product = findProduct(style);
  if (!product) return showNotFound(c);
  addReview({ style, stars: Number(stars), author, title, text });
  return c.redirect(toPagePath(c.var.shop, `/p/${product.code}`), 303);
}

export const showHelp = (c: Context<WebShopEnv>) => {
  const { careNumber } = settings.contacts[c.var.shop.concept];
  return showTextPage(c, 'Help', [
    ...HELP,
    ['Still stuck?', `Call ${careNumber}, every day from 9 am to 9 pm.`],
  ]);
};

export const showContactPage = (c: Context<WebShopEnv>) => {
  const { supportEmail } = settings.contacts[c.var.shop.concept];
  return showTextPage(c, 'Write to us', [
    ['By e-mail', `Write to ${supportEmail} and include your order number. We reply within a day.`],
  ]);
};

function showStores(c: Context<WebShopEnv>) {
  const stores = getAllStores(c.var.shop.concept);
  return showTextPage(
    c,
    'Our stores',
    stores.map(({ city: [, cityName], address, hours }) => [cityName, `${address}. Open ${hours}.`]),
  );
}

export const infoPages = new Hono<WebShopEnv>()
  .get('/enroll/membership', showMembership)
  .get('/termsandconditions', (c) => showTextPage(c, 'Terms & conditions', TERMS))
  .get('/privacypolicy', (c) => showTextPage(c, 'Privacy policy', PRIVACY))
  .get('/help', showHelp)
  .get('/storelocator', showStores)
  .get('/click-and-collect', (c) => showTextPage(c, 'Click & Collect', CLICK_AND_COLLECT))
  .get('/kelvaracard', (c) => showTextPage(c, 'The Kelvara card', KELVARA_CARD))
  .get('/notificationCentre', (c) => showTextPage(c, 'Notifications', NOTIFICATIONS))
  .get('/helpShipping', showHelp)
  .post('/webviewreviews', saveReviewForm)
  .get('/:form{webviewreviews.*}', showReviewForm)
  .get('/:form{webviewreviews.*}/*', showReviewForm);

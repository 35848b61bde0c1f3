/** Parts of the web shop's pages that the app shows itself: header, menu, contact box, footer and chat. */
const HIDDEN_ELEMENTS = [
  '#page-header',
  '.brandProtection',
  '#add-navigation.brand-menu',
  '#contact-info-box-04',
  '.main-footer',
  '.header',
  '.zopim',
];

const css = `${HIDDEN_ELEMENTS.join(',')}{display:none!important}#wrapper{padding-top:0}`;

/** Script that hides `HIDDEN_ELEMENTS` on a page of the web shop. */
export const webViewScript = `document.head.appendChild(document.createElement('style')).textContent=${JSON.stringify(css)}`;

/** Hides what the app draws itself: the web shop's own header, menu, contact box, footer and chat. */
const hidden = [
  '#page-header',
  '.brandProtection',
  '#add-navigation.brand-menu',
  '#contact-info-box-04',
  '.main-footer',
  '.header',
  '.zopim',
];

const css = `${hidden.join(',')}{display:none!important}#wrapper{padding-top:0}`;

export const webViewScript = `document.head.appendChild(document.createElement('style')).textContent=${JSON.stringify(css)}`;

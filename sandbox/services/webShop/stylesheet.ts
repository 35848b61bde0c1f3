/**
 * Stylesheet of the web shop. It is the same for all shops, except for the colours, the font and the rounded corners.
 */
import { getTextColour } from '../../images/colours';
import type { Shop } from '../../shops';
import { getFontUrl } from '../images';
import { toSandboxPath } from './paths';

const FONT_WEIGHTS = { 400: '400Regular', 600: '600SemiBold', 700: '700Bold' };

const createFontFaces = (font: string) =>
  Object.entries(FONT_WEIGHTS)
    .map(
      ([weight, name]) =>
        `@font-face{font-family:${font};font-weight:${weight};font-display:swap;src:url(${toSandboxPath(getFontUrl(font, name))})}`,
    )
    .join('');

export const createStylesheet = ({
  font,
  colours: { main, deep, pale, accent },
  cornerRadius,
}: Shop) => `${createFontFaces(font)}
:root{--main:${main};--on-main:${getTextColour(main)};--deep:${deep};--pale:${pale};--accent:${accent};--corner:${cornerRadius}px;--ink:#1f1d1b;--soft:#6a6662;--line:#e8e4df}
*{box-sizing:border-box;scrollbar-width:none}
html{-webkit-text-size-adjust:100%;scroll-behavior:smooth}
body{margin:0;font:400 15px/1.45 ${font},system-ui,sans-serif;color:var(--ink);background:#fff}
a{color:inherit;text-decoration:none}
h1,h2,h3,p,ul,ol,dl,dd,figure{margin:0;padding:0}
ul,ol{list-style:none}
h1{font-size:24px;line-height:1.2;letter-spacing:-.01em}
h2{font-size:20px;line-height:1.25;letter-spacing:-.01em}
h3{font-size:16px}
img{display:block;max-width:100%}
button,input,select,textarea{font:inherit;color:inherit}
:focus-visible{outline:3px solid var(--deep);outline-offset:2px}
.visually-hidden{position:absolute;width:1px;height:1px;overflow:hidden;clip-path:inset(50%)}

#page-header{position:fixed;z-index:5;inset:0 0 auto;background:#fff;border-bottom:1px solid var(--line)}
.bar{display:flex;align-items:center;height:56px;padding:0 4px 0 16px;max-width:1120px;margin:auto}
.bar a:first-child{display:flex;align-items:center;height:44px;margin-right:auto}
.bar img{height:26px}
.icon{position:relative;display:grid;place-items:center;width:44px;height:44px}
.icon svg,.heart svg,.search svg{width:24px;height:24px;fill:none;stroke:currentColor;stroke-width:1.7;stroke-linecap:round;stroke-linejoin:round}
.count{position:absolute;top:4px;right:2px;min-width:18px;height:18px;padding:0 4px;border-radius:9px;background:var(--deep);color:#fff;font-size:11px;font-weight:700;line-height:18px;text-align:center}
.search{display:flex;margin:0 16px 12px;max-width:1088px;height:44px;border-radius:22px;background:#f4f2ef}
.search input{flex:1;min-width:0;border:0;background:none;padding:0 0 0 18px;border-radius:22px;font-size:16px}
.search button{width:48px;border:0;background:none;display:grid;place-items:center}
@media(min-width:1120px){.search{margin:0 auto 12px;width:1088px}}
#wrapper{padding-top:113px;min-height:70vh}
.content{max-width:1120px;margin:auto;padding:24px 0 40px}
.brand-menu ul{display:flex;gap:4px;overflow-x:auto;scrollbar-width:none;padding:6px 12px;max-width:1120px;margin:auto}
.brand-menu a{display:block;white-space:nowrap;padding:11px 10px;font-weight:600;font-size:14px}

.carousel,.heroes,.category-links{display:flex;overflow-x:auto;scroll-snap-type:x mandatory;scrollbar-width:none;scroll-padding:16px;padding:0 16px;gap:12px}
.carousel>*,.heroes>*{scroll-snap-align:start;flex:none}
.heroes a{width:min(100%,440px)}
.heroes img,.offers img{width:100%;height:auto;border-radius:var(--corner)}
.promises{display:flex;gap:8px;justify-content:space-between;margin:16px;padding:14px;border-radius:var(--corner);background:var(--pale);font-size:12px;font-weight:600;text-align:center}
.promises li{flex:1}
section{margin-top:32px}
.title{display:flex;justify-content:space-between;align-items:center;padding:0 16px;margin-bottom:12px}
.title a{display:inline-flex;align-items:center;min-height:44px;font-weight:600;font-size:14px;color:var(--deep);text-decoration:underline;text-underline-offset:3px}
.category-links{gap:14px}
.category-links li{flex:none;width:76px}
.category-links a{display:block;text-align:center;font-size:12px;font-weight:600;line-height:1.25}
.category-links img{width:76px;height:76px;border-radius:calc(var(--corner)*2.4);margin-bottom:6px}
.offers{display:grid;grid-template-columns:1fr 1fr;gap:12px;padding:0 16px}
.budgets{display:grid;grid-template-columns:repeat(3,1fr);gap:10px;padding:0 16px}
.budgets a{display:grid;place-content:center;text-align:center;min-height:84px;border-radius:var(--corner);background:var(--pale);color:var(--deep);font-size:12px;font-weight:600}
.budgets b{display:block;font-size:22px;line-height:1.1}

.tiles{display:grid;grid-template-columns:repeat(auto-fill,minmax(160px,1fr));gap:20px 12px;padding:0 16px}
.carousel .tile{width:152px}
.tile{position:relative;min-width:0}
.tile a{display:block}
.tile img{width:100%;height:auto;border-radius:var(--corner);margin-bottom:8px}
.tile .brand{font-size:12px;font-weight:700}
.tile .name{font-size:13px;color:var(--soft);white-space:nowrap;overflow:hidden;text-overflow:ellipsis}
.price{display:flex;flex-wrap:wrap;align-items:baseline;gap:0 6px;margin-top:2px;font-size:13px}
.price b{font-size:16px}
.price s{color:var(--soft)}
.off{color:#1a7a3e;font-weight:600}
.member{font-size:12px;font-weight:600;color:var(--deep)}
.badge{position:absolute;top:8px;left:8px;padding:3px 8px;border-radius:calc(var(--corner)/2);background:#fff;font-size:11px;font-weight:700}
.heart{position:absolute;top:0;right:0}
.heart button{display:grid;place-items:center;width:44px;height:44px;border:0;background:none}
.heart [aria-pressed=true] svg{fill:#d4344a;stroke:#d4344a}

.breadcrumbs{display:flex;flex-wrap:wrap;margin-top:-8px;padding:0 16px;font-size:13px;color:var(--soft)}
.breadcrumbs a{padding:8px 0}
.breadcrumbs li+li:before{content:"›";padding:0 8px}
.head{padding:0 16px 12px}
.head p{color:var(--soft)}
.chips{display:flex;gap:8px;overflow-x:auto;scrollbar-width:none;padding:0 16px 16px}
.chips a{display:flex;align-items:center;min-height:44px;padding:0 16px;border:1px solid var(--line);border-radius:22px;white-space:nowrap;font-size:14px;font-weight:600}
.chips [aria-current]{background:var(--deep);border-color:var(--deep);color:#fff}

.button{display:flex;align-items:center;justify-content:center;min-height:48px;padding:0 22px;border:0;border-radius:var(--corner);background:var(--main);color:var(--on-main);font-weight:700;cursor:pointer;text-align:center}
.button.quiet{background:none;border:1.5px solid var(--line);color:var(--ink)}
.button:disabled{background:#e7e4e0;color:var(--soft)}
.link{display:inline-flex;align-items:center;min-height:44px;border:0;background:none;padding:0;font-weight:600;color:var(--deep);text-decoration:underline;text-underline-offset:3px;cursor:pointer}

.product{display:grid;gap:0 40px}
@media(min-width:800px){.product{grid-template-columns:1fr 1fr;padding-top:16px}}
.gallery{display:flex;overflow-x:auto;scroll-snap-type:x mandatory;scrollbar-width:none}
.gallery img{flex:none;width:100%;height:auto;scroll-snap-align:start}
.facts{padding:18px 16px 0}
.facts .brand{font-weight:700}
.facts h1{font-size:20px;font-weight:600;margin:2px 0 6px}
.facts .price{font-size:15px}.facts .price b{font-size:24px}
.facts h2{font-size:14px;margin:22px 0 8px}
.stars{font-size:13px;font-weight:600;color:var(--soft)}.stars i{color:#c77700;font-style:normal}
.colours{display:flex;flex-wrap:wrap;gap:10px}
.colours img{width:56px;height:56px;border-radius:var(--corner);border:2px solid transparent}
.colours [aria-current] img{border-color:var(--deep)}
.sizes{display:flex;flex-wrap:wrap;gap:8px;border:0;margin:0;padding:0}
.sizes label{position:relative}
.sizes input{position:absolute;opacity:0;inset:0;width:100%;height:100%;margin:0}
.sizes span{display:grid;place-items:center;min-width:52px;height:44px;padding:0 12px;border:1.5px solid var(--line);border-radius:var(--corner);font-weight:600}
.sizes :checked+span{border-color:var(--deep);background:var(--pale)}
.sizes :disabled+span{color:#a19c96;text-decoration:line-through}
.sizes :focus-visible+span{outline:3px solid var(--deep);outline-offset:2px}
.buy{position:fixed;z-index:3;inset:auto 0 0;display:grid;padding:10px 16px;background:#fff;border-top:1px solid var(--line)}
body:has(.buy){padding-bottom:68px}
@media(min-width:800px){.buy{position:static;padding:20px 0;border:0}body:has(.buy){padding:0}}
.about{margin-top:16px;border-top:1px solid var(--line);padding-top:16px}
.about dl{display:grid;grid-template-columns:auto 1fr;gap:6px 20px;margin-top:12px;font-size:14px}
.about dt{color:var(--soft)}

.lines>li{display:grid;grid-template-columns:88px 1fr;gap:2px 14px;padding:16px 0;border-bottom:1px solid var(--line)}
.lines b,.card b{display:block}
.lines img{width:88px;height:auto;border-radius:var(--corner)}
.row img{width:72px;height:auto;border-radius:var(--corner)}
.plain{padding:0 16px}
.plain>*+*{margin-top:14px}
.plain h2{margin-top:26px}
.totals{display:grid;grid-template-columns:1fr auto;gap:8px;padding:16px 0}
.totals dd{text-align:right}
.totals .total{font-weight:700;font-size:18px}
.row{display:flex;align-items:center;gap:12px;flex-wrap:wrap}
.quiet-text{color:var(--soft);font-size:14px}
.cards{display:grid;gap:12px;grid-template-columns:repeat(auto-fit,minmax(270px,1fr))}
.card{display:block;padding:16px;border:1px solid var(--line);border-radius:var(--corner)}
.card.bright{background:var(--deep);color:#fff;border:0}
.menu a{display:flex;justify-content:space-between;align-items:center;min-height:56px;border-bottom:1px solid var(--line);font-weight:600}
.menu a:after{content:"›";font-size:22px;color:var(--soft)}
.field{display:grid;gap:6px;font-weight:600;font-size:14px}
.field input,.field select,.field textarea{width:100%;min-height:48px;padding:10px 14px;border:1.5px solid #cfcac4;border-radius:var(--corner);font-weight:400;font-size:16px;background:#fff}
.pick-stars{display:flex;border:0;padding:0;margin:0}
.pick-stars label{font-size:34px;line-height:44px;width:44px;text-align:center;color:#cfcac4;cursor:pointer}
.pick-stars label:has(:checked),.pick-stars label:has(~label :checked){color:#c77700}
.pick-stars input{position:absolute;opacity:0}
.pick-stars label:has(:focus-visible){outline:3px solid var(--deep);border-radius:var(--corner)}
.empty{display:grid;justify-items:center;gap:12px;padding:24px 16px;text-align:center}
.empty img{width:200px;height:200px;border-radius:50%}

.brandProtection{margin:0 16px 24px;padding:14px 16px;border-radius:var(--corner);background:#f7f5f2;font-size:13px;color:var(--soft);max-width:1088px}
#contact-info-box-04{padding:24px 16px;background:var(--pale)}
#contact-info-box-04 a{display:inline-flex;align-items:center;min-height:44px;font-weight:700;margin-right:20px}
.main-footer{padding:24px 16px 40px;background:var(--deep);color:#fff}
.main-footer ul{display:grid;grid-template-columns:1fr 1fr}
.main-footer a{display:flex;align-items:center;min-height:44px;font-size:14px}
.main-footer small{display:block;margin-top:16px;opacity:.75}
.zopim{position:fixed;right:12px;bottom:16px;z-index:4;display:grid;place-items:center;width:48px;height:48px;border-radius:24px;background:var(--main);color:var(--on-main);box-shadow:0 3px 12px #0003}
body:has(.buy) .zopim{bottom:84px}
`;

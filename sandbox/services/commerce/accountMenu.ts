/** Handles the requests of the account menu: its links, the shopper's credit, and the balance of gift cards. */
import { Hono } from 'hono';
import type { GiftCardBalance, GiftCardBalanceRequest } from '@/features/account/state/giftCardBalance';
import type { AccountMenu, NavigationNode } from '@/features/account/state/menu';
import type { Wallet } from '@/features/account/state/wallet';
import { sandboxData } from '../../sandboxData';
import { type CommerceEnv, sendError } from './http';
import { formatRupees } from './products/price';

const createLink = (nodeId: string, title: string, navigationData: string): NavigationNode => ({
  nodeId,
  title,
  navigationData,
  newFlag: false,
});

const MENU_NODES: NavigationNode[] = [
  {
    nodeId: 'features',
    nodeType: 'FEATURE',
    childNodes: [{ ...createLink('card', 'The Kelvara Card', '/kelvaracard'), newFlag: true }],
  },
  {
    nodeId: 'static',
    nodeType: 'STATIC',
    childNodes: [
      createLink('stores', 'Our Stores', '/storelocator'),
      {
        nodeId: 'help',
        title: 'Help & Support',
        childNodes: [
          createLink('help-all', 'Questions & Answers', '/help'),
          createLink('help-shipping', 'Shipping & Returns', '/helpShipping'),
        ],
      },
    ],
  },
  { nodeId: 'brands', nodeType: 'BRAND', childNodes: [createLink('brand', 'Our Brands', '/search?q=*')] },
  {
    nodeId: 'more',
    nodeType: 'MORE',
    childNodes: [
      {
        nodeId: 'more-about',
        title: 'More',
        childNodes: [
          createLink('terms', 'Terms & Conditions', '/termsandconditions'),
          createLink('privacy', 'Privacy Policy', '/privacypolicy'),
        ],
      },
    ],
  },
];

export const accountMenu = new Hono<CommerceEnv>()
  .get('/navigationNodes', (c) => c.json<AccountMenu>({ navNodes: MENU_NODES }))
  .get('/walletDetails', (c) => {
    const { shopper } = c.var;
    if (!shopper) return sendError(c, 401, 'AccessDeniedError', 'Access is denied');
    return c.json<Wallet>({ walletBalance: [{ key: 'balance', value: shopper.credit }] });
  })
  // Guests can check gift cards too, so this request is allowed for every user.
  .post('/users/:user/gift-card/balance', async (c) => {
    const { cardNumber } = await c.req.json<GiftCardBalanceRequest>();
    const card = sandboxData.giftCards.find(({ number }) => number === cardNumber);
    return c.json<GiftCardBalance>(
      card ? { amount: { formattedValue: formatRupees(card.balance) } } : { errorOccurred: true },
    );
  });

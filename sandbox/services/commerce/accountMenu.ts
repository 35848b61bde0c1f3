/** What the account menu shows: the shop's links, the shopper's credit, and what is left on a gift card. */
import { Hono } from 'hono';
import type { GiftCardBalance, GiftCardBalanceRequest } from '@/features/account/state/giftCardBalance';
import type { AccountMenu, NavigationNode } from '@/features/account/state/menu';
import type { Wallet } from '@/features/account/state/wallet';
import { world } from '../../world';
import { type Asked, refusal } from './answers';
import { rupees } from './products/price';

const link = (nodeId: string, title: string, navigationData: string, newFlag = false): NavigationNode => ({
  nodeId,
  title,
  navigationData,
  newFlag,
});

const NODES: NavigationNode[] = [
  {
    nodeId: 'features',
    nodeType: 'FEATURE',
    childNodes: [link('card', 'The Kelvara Card', '/kelvaracard', true)],
  },
  {
    nodeId: 'static',
    nodeType: 'STATIC',
    childNodes: [
      link('stores', 'Our Stores', '/storelocator'),
      {
        nodeId: 'help',
        title: 'Help & Support',
        childNodes: [
          link('help-all', 'Questions & Answers', '/help'),
          link('help-shipping', 'Shipping & Returns', '/helpShipping'),
        ],
      },
    ],
  },
  { nodeId: 'brands', nodeType: 'BRAND', childNodes: [link('brand', 'Our Brands', '/search?q=*')] },
  {
    nodeId: 'more',
    nodeType: 'MORE',
    childNodes: [
      {
        nodeId: 'more-about',
        title: 'More',
        childNodes: [
          link('terms', 'Terms & Conditions', '/termsandconditions'),
          link('privacy', 'Privacy Policy', '/privacypolicy'),
        ],
      },
    ],
  },
];

export const accountMenu = new Hono<Asked>()
  .get('/navigationNodes', (c) => c.json<AccountMenu>({ navNodes: NODES }))
  .get('/walletDetails', (c) => {
    const { shopper } = c.var;
    if (!shopper) return refusal(c, 401, 'AccessDeniedError', 'Access is denied');
    return c.json<Wallet>({ walletBalance: [{ key: 'balance', value: shopper.credit }] });
  })
  // Whoever holds a card may ask what is on it, guests as "anonymous".
  .post('/users/:user/gift-card/balance', async (c) => {
    const { cardNumber } = await c.req.json<GiftCardBalanceRequest>();
    const card = world.giftCards.find(({ number }) => number === cardNumber);
    return c.json<GiftCardBalance>(
      card ? { amount: { formattedValue: rupees(card.balance) } } : { errorOccurred: true },
    );
  });

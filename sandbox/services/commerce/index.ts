/** Simulates the shop's backend. Its paths look like `/v3/{concept}in/en/{resource}`, some with `/cache` in front. */
import { Hono } from 'hono';
import type { Questionnaire } from '@/features/search/state/smartSearch';
import { isConcept } from '../../shops';
import { findTokenHolder } from '../../tokens';
import { accountMenu } from './accountMenu';
import { carts } from './carts';
import { cms, sendMembershipText, sendNavigation } from './cms';
import { homeWidgets } from './homeWidgets';
import { type CommerceEnv, sendError } from './http';
import { location } from './location';
import { payments } from './payments';
import { cardOffers } from './payments/cardOffers';
import { measurements, products, socialProof } from './products';
import { signInRoutes } from './signIn';
import { guestStoreCarts } from './stores';
import { token } from './token';
import { users } from './users';
import { wishlist } from './wishlist';

/** Questions that help shoppers to describe what they want in the smart search. */
const QUESTIONS = ['What is the occasion?', 'Who is it for?', 'How much would you like to spend?'];

const resources = new Hono<CommerceEnv>()
  .use(async (c, next) => {
    const holder = findTokenHolder(c.req.header('access_token'));
    const concept = c.req.param('site')?.replace(/in$/, '') ?? '';
    if (!isConcept(concept)) return sendError(c, 404, 'UnknownResourceError', `No shop ${concept}`);
    if (!holder) return sendError(c, 401, 'InvalidTokenError', 'Invalid access token');
    c.set('concept', concept);
    if (holder !== 'guest') c.set('shopper', holder);
    await next();
  })
  .route('/', location)
  .route('/', accountMenu)
  .get('/getQuestions', (c) => c.json<Questionnaire>({ questions: QUESTIONS }))
  .route('/products', products)
  .route('/v4/products', products)
  .route('/social-proof', socialProof)
  .route('/size-guide/garment-measurement-info', measurements)
  .route('/cmsPage', cms)
  .route('/payments', payments)
  .route('/payu/payments/offers', cardOffers)
  .route('/users/:user/carts', carts)
  .route('/store/:store/selfCheckout', guestStoreCarts)
  .route('/users/:user/uberHome', homeWidgets)
  .route('/users', users)
  .route('/user/mobilelogin', signInRoutes)
  .route('/customer/wishlist/current', wishlist)
  .all('*', (c) =>
    sendError(c, 404, 'UnknownResourceError', `The sandbox does not simulate ${c.req.path} yet`),
  );

export const commerce = new Hono()
  .basePath('/kelvarashopscommercews')
  .route('/in/oauth/token', token)
  .get('/cache/v3/:site/:lang/cmsNavigationData', sendNavigation)
  .get('/v2/:site/:lang/cmsPage/getComponent/', sendMembershipText)
  .get('/v3/:site/:lang/relationships', (c) => c.json({}))
  .route('/:version{v[23]}/:site/:lang', resources)
  .route('/cache/:version{v[23]}/:site/:lang', resources);

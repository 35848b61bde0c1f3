/** What the services know of a shopper. */
import { Hono } from 'hono';
import type { Profile } from '@/features/account/state/profile';
import type { UserSegmentResponse } from '@/features/location/state/userSegments';
import type { LandingPageData } from '@/features/loyalty/state/landingPage';
import type { UserDetails } from '@/services/session/user';
import { settings } from '../../../settings/sandbox';
import { buyerOf, segmentsOf } from '../../business/membership';
import type { Shopper } from '../../shoppers';
import { findCart } from '../../world';
import { list, save } from './addresses';
import { type Asked, refusal } from './answers';
import { redeemPoints } from './carts/tenders';
import { ofMembers } from './membership';
import { prepare } from './payments/prepare';

const common = ({ firstName, lastName, uid, signInMobile }: Shopper) => ({
  firstName,
  lastName,
  email: uid,
  signInMobile,
});

/** Resources of a signed-in shopper, who is named by "current" or by their id. */
const own = new Hono<Asked & { Variables: { shopper: Shopper } }>()
  .use(async (c, next) => {
    const user = c.req.param('user');
    if (!c.var.shopper || (user !== 'current' && user !== c.var.shopper.uid)) {
      return refusal(c, 401, 'AccessDeniedError', 'Access is denied');
    }
    await next();
  })
  .get('/', (c) => {
    const { concept, shopper } = c.var;
    return c.json<UserDetails>({
      ...common(shopper),
      uid: shopper.uid,
      customerPK: shopper.customerPK,
      userType: 'REGISTERED',
      isCustomerEmailChangeRequired: shopper.uid.endsWith(`@${settings.generatedMailDomain}`),
      isEmployee: shopper.isEmployee,
      isLoyal: shopper.memberOf.includes(concept),
      loyaltyStatus: shopper.loyalty.cardNumber && 'LINKED',
      loyaltyCardNumber: shopper.loyalty.cardNumber,
    });
  })
  .get('/addresses', list)
  .post('/addresses', save)
  .route('/', ofMembers)
  .get('/profile', (c) => {
    const { shopper } = c.var;
    return c.json<Profile>({ isProfileUpdateRequired: !shopper.birthday.day });
  })
  .post('/preparePaymentTransactionRequest', prepare)
  .post('/loyalty/redeemPoints', redeemPoints)
  // Nobody has an address at a bank called "nobody".
  .post('/validateVPA', async (c) => {
    const vpa = new URLSearchParams(await c.req.text()).get('vpa') ?? '';
    return c.json({ isVPAValid: /^[\w.-]{2,}@(?!nobody$)[a-z]{3,}$/i.test(vpa) });
  })
  .post('/landingPage', (c) => {
    const { concept, shopper } = c.var;
    const { cardNumber, points } = shopper.loyalty;
    return c.json<LandingPageData>({
      ...common(shopper),
      isLoyal: shopper.memberOf.includes(concept),
      gender: shopper.gender,
      dateOfBirthDay: shopper.birthday.day,
      dateOfBirthMonth: shopper.birthday.month,
      loyalty: { cardNumber, pointsAvailable: points, memberLinkingStatus: cardNumber && 'LINKED' },
    });
  });

export const users = new Hono<Asked>()
  .get('/:user/segments', (c) => {
    const { concept, shopper } = c.var;
    const cart = findCart(concept, { guid: c.req.query('guid'), owner: shopper });
    return c.json<UserSegmentResponse>({
      segmentData: segmentsOf(concept, buyerOf(cart?.entries ?? [], shopper)),
      promotionPriority: '1',
    });
  })
  .route('/:user', own);

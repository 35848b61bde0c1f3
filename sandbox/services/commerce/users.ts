/**
 * Sends the signed-in shopper's data, and the segments of shoppers and guests, which determine their prices and
 * content.
 */
import { Hono } from 'hono';
import type { Profile } from '@/features/account/state/profile';
import type { UserSegmentResponse } from '@/features/location/state/userSegments';
import type { ShopperSummary } from '@/features/loyalty/state/shopperSummary';
import type { UserDetails } from '@/services/session/user';
import { settings } from '../../../settings/sandbox';
import { addMembershipsFromCart, getCustomerSegments } from '../../business/membership';
import { findCart } from '../../sandboxData';
import type { Shopper } from '../../shoppers';
import { addAddressFromApp, sendAddresses } from './addresses';
import { redeemPointsForOnlineCart } from './carts/partPayments';
import { type CommerceEnv, sendError } from './http';
import { membershipRoutes } from './membership';
import { submitOrder } from './payments/submitOrder';

const toContactDetails = ({ firstName, lastName, uid, signInMobile }: Shopper) => ({
  firstName,
  lastName,
  email: uid,
  signInMobile,
});

/** Requests for the signed-in shopper's own data. The path contains "current" or the shopper's ID. */
const signedInUser = new Hono<CommerceEnv & { Variables: { shopper: Shopper } }>()
  .use(async (c, next) => {
    const { shopper } = c.var;
    const user = c.req.param('user');
    const isOwnData = shopper && (user === 'current' || user === shopper.uid);
    if (!isOwnData) {
      return sendError(c, 401, 'AccessDeniedError', 'Access is denied');
    }
    await next();
  })
  .get('/', (c) => {
    const { concept, shopper } = c.var;
    return c.json<UserDetails>({
      ...toContactDetails(shopper),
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
  .get('/addresses', sendAddresses)
  .post('/addresses', addAddressFromApp)
  .route('/', membershipRoutes)
  .get('/profile', (c) => {
    const { shopper } = c.var;
    return c.json<Profile>({ isProfileUpdateRequired: !shopper.birthday.day });
  })
  .post('/preparePaymentTransactionRequest', submitOrder)
  .post('/loyalty/redeemPoints', redeemPointsForOnlineCart)
  // Accepts every UPI address except those at the bank "nobody", so that both results can be tested.
  .post('/validateVPA', async (c) => {
    const vpa = new URLSearchParams(await c.req.text()).get('vpa') ?? '';
    return c.json({ isVPAValid: /^[\w.-]{2,}@(?!nobody$)[a-z]{3,}$/i.test(vpa) });
  })
  .post('/landingPage', (c) => {
    const { concept, shopper } = c.var;
    const { cardNumber, points } = shopper.loyalty;
    return c.json<ShopperSummary>({
      ...toContactDetails(shopper),
      isLoyal: shopper.memberOf.includes(concept),
      gender: shopper.gender,
      dateOfBirthDay: shopper.birthday.day,
      dateOfBirthMonth: shopper.birthday.month,
      loyalty: { cardNumber, pointsAvailable: points, memberLinkingStatus: cardNumber && 'LINKED' },
    });
  });

export const users = new Hono<CommerceEnv>()
  .get('/:user/segments', (c) => {
    const { concept, shopper } = c.var;
    const cart = findCart(concept, { guestCartGuid: c.req.query('guid'), owner: shopper });
    return c.json<UserSegmentResponse>({
      segmentData: getCustomerSegments(concept, addMembershipsFromCart(cart?.entries ?? [], shopper)),
      promotionPriority: '1',
    });
  })
  .route('/:user', signedInUser);

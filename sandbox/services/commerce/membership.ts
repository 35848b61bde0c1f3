/** What members have of their membership. */
import { Hono } from 'hono';
import type {
  MembershipCheckRecord,
  MembershipProfileRecord,
  OfflineVoucherRecord,
} from '@/features/loyalty/state/membership';
import { toPaisa } from '../../business/basket';
import { daysLeft } from '../../business/membership';
import { sumsOfOrder } from '../../business/orders';
import { midnightIn } from '../../business/payment';
import type { Banner } from '../../pictures/scenes';
import type { Shopper } from '../../shoppers';
import { shops } from '../../shops';
import { bannerPicture } from '../pictures';
import type { CommerceEnv } from './http';

const RENEWAL_PERIOD_DAYS = 30;

const createLinkedBanner = (urlLink: string, art: Omit<Banner, 'width' | 'height'>) => ({
  medias: [{ url: bannerPicture({ ...art, width: 360, height: 240 }), urlLink }],
});

export const membershipRoutes = new Hono<CommerceEnv & { Variables: { shopper: Shopper } }>()
  .get('/subscriptionUser', (c) => {
    const { concept, shopper } = c.var;
    return c.json<MembershipCheckRecord>({ isSubscribedUser: shopper.memberOf.includes(concept) });
  })
  .get('/customerSubscriptions', (c) => {
    const { concept, shopper } = c.var;
    const { name, programme } = shops[concept];
    if (!shopper.memberOf.includes(concept)) return c.json<MembershipProfileRecord>({});
    const days = daysLeft(concept, shopper);
    const saved = shopper.orders
      .filter((order) => order.concept === concept)
      .map((order) => sumsOfOrder(order))
      .reduce((sum, { membership, memberVouchers }) => sum + membership + memberVouchers, 0);
    return c.json<MembershipProfileRecord>({
      subscriptionName: programme,
      endDate: midnightIn(days),
      totalSaving: toPaisa(saved),
      renewAllow: days <= RENEWAL_PERIOD_DAYS,
      daysToExpire: days,
      ...(shopper.birthday.day && {
        birthdayBanner: createLinkedBanner('/in/en/my-account/Vouchers', {
          ...{ concept, ground: 'pale', items: [['gift', 'multicolour']] },
          title: `For your birthday, ${shopper.firstName}`,
          line: 'A present waits in our stores',
        }),
      }),
      personalisedBanner: createLinkedBanner('/in/en/my-account/loyalty', {
        ...{ concept, ground: 'deep', items: [['memberCard', 'multicolour']] },
        title: 'Points on top',
        line: `${name} members earn them with every order`,
      }),
    });
  })
  .get('/offlineVoucher', (c) => {
    const { concept, shopper } = c.var;
    const isMember = shopper.memberOf.includes(concept);
    return c.json<OfflineVoucherRecord>({
      vouchers: isMember
        ? [
            { name: '₹250 off above ₹1,999, in any store', voucherCode: 'STORE250', endDate: midnightIn(24) },
            { name: 'A present for your birthday', voucherCode: 'BIRTHDAY', endDate: midnightIn(60) },
          ]
        : [],
    });
  });

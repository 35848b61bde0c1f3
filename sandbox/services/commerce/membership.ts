/** Sends the data of the shopper's paid membership: when it ends, how much it has saved, and its vouchers. */
import { Hono } from 'hono';
import type {
  MembershipCheckRecord,
  MembershipProfileRecord,
  OfflineVoucherRecord,
} from '@/features/loyalty/state/membership';
import { roundToPaisa } from '../../business/basket';
import { getMembershipDaysLeft } from '../../business/membership';
import { calculateOrderTotals } from '../../business/orders';
import { getMidnightInDays } from '../../business/payment';
import type { Banner } from '../../images/scenes';
import type { Shopper } from '../../shoppers';
import { shops } from '../../shops';
import { getBannerUrl } from '../images';
import type { CommerceEnv } from './http';

/** Members can renew their membership from this many days before its end. */
const RENEWAL_PERIOD_DAYS = 30;

const createLinkedBanner = (urlLink: string, banner: Omit<Banner, 'width' | 'height'>) => ({
  medias: [{ url: getBannerUrl({ ...banner, width: 360, height: 240 }), urlLink }],
});

export const membershipRoutes = new Hono<CommerceEnv & { Variables: { shopper: Shopper } }>()
  .get('/subscriptionUser', (c) => {
    const { concept, shopper } = c.var;
    return c.json<MembershipCheckRecord>({ isSubscribedUser: shopper.memberOf.includes(concept) });
  })
  .get('/customerSubscriptions', (c) => {
    const { concept, shopper } = c.var;
    const { name, membershipName } = shops[concept];
    if (!shopper.memberOf.includes(concept)) return c.json<MembershipProfileRecord>({});
    const daysToExpire = getMembershipDaysLeft(concept, shopper);
    let totalSaving = 0;
    for (const order of shopper.orders.filter((order) => order.concept === concept)) {
      const { memberDiscount, memberVouchers } = calculateOrderTotals(order);
      totalSaving += memberDiscount + memberVouchers;
    }
    return c.json<MembershipProfileRecord>({
      subscriptionName: membershipName,
      endDate: getMidnightInDays(daysToExpire),
      totalSaving: roundToPaisa(totalSaving),
      renewAllow: daysToExpire <= RENEWAL_PERIOD_DAYS,
      daysToExpire,
      ...(shopper.birthday.day && {
        birthdayBanner: createLinkedBanner('/in/en/my-account/Vouchers', {
          concept,
          background: 'pale',
          items: [['gift', 'multicolour']],
          title: `For your birthday, ${shopper.firstName}`,
          subtitle: 'Collect your gift in our stores',
        }),
      }),
      personalisedBanner: createLinkedBanner('/in/en/my-account/loyalty', {
        concept,
        background: 'deep',
        items: [['memberCard', 'multicolour']],
        title: 'Earn points',
        subtitle: `${name} members earn points with every order`,
      }),
    });
  })
  .get('/offlineVoucher', (c) => {
    const { concept, shopper } = c.var;
    const isMember = shopper.memberOf.includes(concept);
    return c.json<OfflineVoucherRecord>({
      vouchers: isMember
        ? [
            {
              name: '₹250 off above ₹1,999, in any store',
              voucherCode: 'STORE250',
              endDate: getMidnightInDays(24),
            },
            { name: 'A birthday gift', voucherCode: 'BIRTHDAY', endDate: getMidnightInDays(60) },
          ]
        : [],
    });
  });

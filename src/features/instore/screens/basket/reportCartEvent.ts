import { reportAnalyticsEvent } from '@/services/reports';

export const reportCartEvent = (eventLabel: string) =>
  void reportAnalyticsEvent(
    {
      eventName: 'selfCheckoutCart',
      eventCategory: 'Self Checkout',
      eventAction: 'Cart Events',
      eventLabel,
    },
    'selfCheckoutEvent',
  );

import { newGaEventTracker } from '@/services/reports';

export const reportCartEvent = (eventLabel: string) =>
  void newGaEventTracker(
    {
      eventName: 'selfCheckoutCart',
      eventCategory: 'Self Checkout',
      eventAction: 'Cart Events',
      eventLabel,
    },
    'selfCheckoutEvent',
  );

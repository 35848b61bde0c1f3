/*
 * Mounts a bare page that uses the page-report hook, moves to the cart and back, and checks which
 * screen names reached the SDKs.
 */
import { useRoute } from '@react-navigation/native';
import { act, waitFor } from '@testing-library/react-native';
import { navigationRef } from '@/services/navigation/navigation';
import { getSdkEvents, resetAppAndSandbox } from '../../../jest/app';
import { openRoute } from '../../../jest/route';
import { usePageReportsAndMessages } from './usePageReports';

beforeEach(resetAppAndSandbox);

function Page() {
  // Only QuickCheckout passes its own name, so the hook's branch for session recordings runs for
  // this route alone.
  usePageReportsAndMessages(useRoute().name === 'QuickCheckout' ? 'ShippingAndPayment' : undefined);
  return null;
}

test("each visit is reported, but session recordings don't get route names a second time", async () => {
  await openRoute('QuickCheckout', {}, Page);
  act(() => navigationRef.navigate('Cart'));
  act(() => navigationRef.goBack());
  const names = async (event: string) =>
    (await getSdkEvents(event)).map(({ data }) => Object.values(data)[0]);
  // The hook doesn't await its screen report, so the list is polled until it matches.
  await waitFor(async () =>
    expect(await names('Screen Viewed')).toEqual([
      'UberHome',
      'ShippingAndPayment',
      'Cart',
      'ShippingAndPayment',
    ]),
  );
  // Two visits to QuickCheckout give two entries.
  expect(await names('screen')).toEqual(['ShippingAndPayment', 'ShippingAndPayment']);
});

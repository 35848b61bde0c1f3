import { getReceivedRequests, resetAppAndSandbox, simulateFault, startApp } from '../../../../jest/app';
import { deliveryLocationRequest, getDeliveryLocations } from '../state/areas';

beforeEach(resetAppAndSandbox);

test('the list of areas is requested again after an error, but not after a success', async () => {
  const areas = [{ name: 'Karnataka' }];
  await simulateFault({ match: 'areaAndRegion', status: 500 });
  await simulateFault({ match: 'areaAndRegion', status: 200, body: areas });
  const { store, until } = startApp();
  store.dispatch(deliveryLocationRequest({}));
  await until((state) => getDeliveryLocations(state).fetched);
  store.dispatch(deliveryLocationRequest({}));
  expect(getDeliveryLocations(store.getState()).data).toEqual(areas);
  expect((await getReceivedRequests('areaAndRegion')).map(({ url }) => new URL(url).search)).toEqual([
    '?countryIso=IN',
    '?countryIso=IN',
  ]);
});

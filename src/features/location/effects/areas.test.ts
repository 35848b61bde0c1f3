import { getReceivedRequests, resetAppAndSandbox, simulateFault, startApp } from '../../../../jest/app';
import { deliveryAreasRequest, getDeliveryAreas } from '../state/areas';

beforeEach(resetAppAndSandbox);

test('the list of areas is requested again after an error, but not after a success', async () => {
  const areas = [{ name: 'Karnataka' }];
  await simulateFault({ match: 'areaAndRegion', status: 500 });
  await simulateFault({ match: 'areaAndRegion', status: 200, body: areas });
  const { store, until } = startApp();
  store.dispatch(deliveryAreasRequest({}));
  await until((state) => getDeliveryAreas(state).fetched);
  store.dispatch(deliveryAreasRequest({}));
  expect(getDeliveryAreas(store.getState()).data).toEqual(areas);
  expect((await getReceivedRequests('areaAndRegion')).map(({ url }) => new URL(url).search)).toEqual([
    '?countryIso=IN',
    '?countryIso=IN',
  ]);
});

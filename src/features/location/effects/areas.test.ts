import { fault, freshStart, received, startApp } from '../../../../jest/app';
import { deliveryLocationRequest, getDeliveryLocations } from '../state/areas';

beforeEach(freshStart);

test('the list of areas is asked for again after a failure, but not once it is there', async () => {
  const areas = [{ name: 'Karnataka' }];
  await fault({ match: 'areaAndRegion', status: 500 });
  await fault({ match: 'areaAndRegion', status: 200, body: areas });
  const { store, until } = startApp();
  store.dispatch(deliveryLocationRequest({}));
  await until((state) => getDeliveryLocations(state).fetched);
  store.dispatch(deliveryLocationRequest({}));
  expect(getDeliveryLocations(store.getState()).data).toEqual(areas);
  expect((await received('areaAndRegion')).map(({ url }) => new URL(url).search)).toEqual([
    '?countryIso=IN',
    '?countryIso=IN',
  ]);
});

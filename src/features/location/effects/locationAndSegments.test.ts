import { waitFor } from '@testing-library/react-native';
import { homePageInit, homePageRequest } from '@/features/home/state/homePage';
import { encodeQuery } from '@/services/http';
import {
  getReceivedRequests,
  resetAppAndSandbox,
  setStoredValues,
  simulateFault,
  startApp,
} from '../../../../jest/app';
import { holdResponse } from '../../../../jest/holdResponse';
import { storedTexts } from '../../../../jest/storage';
import { sandboxData } from '../../../../sandbox/sandboxData';
import { issueTokens } from '../../../../sandbox/tokens';
import { createSegmentQuery } from '../api/segmentQuery';
import { changeLocationSuccess, getDeliveryLocation } from '../state/deliveryLocation';
import { userSegmentsRequest } from '../state/userSegments';

test.each([
  ['nothing if neither segments nor a location are known', undefined, undefined, ''],
  ['an encoded location', [], 'NORTH & EAST', 'geosegment=NORTH%20%26%20EAST'],
  ['one parameter for each segment', ['GOLD MEMBER', 'ALL'], '', 'sg=GOLD%20MEMBER&sg=ALL'],
  ['the segments before the location', ['ALL'], 'SOUTH', 'sg=ALL&geosegment=SOUTH'],
])('a request for personalised content contains %s', (_, segments, geoSegment, query) => {
  expect(encodeQuery(createSegmentQuery(segments, geoSegment))).toBe(query);
});

const createSignedInStorage = () => {
  const [asha] = sandboxData.shoppers;
  return { loggedIn_access_token: issueTokens(asha).access_token, _kvnemail: asha?.uid };
};

async function openHome() {
  const app = startApp();
  await app.restored;
  app.store.dispatch(homePageInit());
  app.store.dispatch(homePageRequest({}));
  const segments = async () => {
    await app.until(({ uberHomePageReducer }) => uberHomePageReducer.fetched);
    const [home] = await getReceivedRequests('uberhomepage');
    return home?.url.replace(/.*&brandEx=true/, '');
  };
  return { ...app, segments };
}

beforeEach(resetAppAndSandbox);

test.each([
  ['a guest without a location', () => ({}), '', undefined],
  ['a guest with a location', () => ({ _kvnupin: '411001' }), '&geosegment=WEST', '411001'],
  ['a member with an address', createSignedInStorage, '&sg=ALL&sg=MEMBERSHIP&geosegment=SOUTH', '560038'],
  [
    'a member at a location that is no longer served',
    () => ({ ...createSignedInStorage(), _kvnupin: '999999' }),
    '&sg=ALL&sg=MEMBERSHIP',
    '999999',
  ],
])(
  'the request for the home page contains the segments of %s',
  async (_, createStorage, expected, pincode) => {
    setStoredValues(createStorage());
    const { segments } = await openHome();
    expect(await segments()).toBe(expected);
    expect(storedTexts.get('_kvnupin')).toBe(pincode && JSON.stringify(pincode));
  },
);

test.each([
  [
    'a guest by their cart',
    () => ({ _kvnub: 'cart' }),
    '/v2/auralisin/en/users/anonymous/segments?appId=IPHONE&fields=FULL&guid=cart',
  ],
  [
    'a member by their email address',
    createSignedInStorage,
    '/v2/auralisin/en/users/asha.menon%40mail.test/segments?appId=IPHONE&fields=FULL',
  ],
])('the request for segments identifies %s', async (_, createStorage, address) => {
  setStoredValues(createStorage());
  const { store, until } = startApp();
  store.dispatch(userSegmentsRequest({}));
  await until(({ personalisation }) => personalisation.geoUserSegmentData.fetched);
  expect((await getReceivedRequests('/segments')).map(({ url }) => url.replace(/.*commercews/, ''))).toEqual([
    address,
  ]);
});

test.each([
  ['location', '/geosegment/', ''],
  ['segments', '/segments?', '&geosegment=WEST'],
])("the home page still loads if the shopper's %s can't be loaded", async (_, match, expected) => {
  setStoredValues({ ...createSignedInStorage(), _kvnupin: '411001' });
  await simulateFault({ match, status: 500 });
  const { segments } = await openHome();
  expect(await segments()).toBe(expected);
});

test('the requests for location, segments and addresses have the JSON content type', async () => {
  setStoredValues(createSignedInStorage());
  const { segments } = await openHome();
  await segments();
  const requests = await Promise.all(['/geosegment/', '/segments?', '/addresses?'].map(getReceivedRequests));
  expect(requests.map(([first]) => first?.headers['content-type'])).toEqual(
    Array(3).fill('application/json'),
  );
});

test("a member's location and segments are requested at the same time", async () => {
  setStoredValues({ ...createSignedInStorage(), _kvnupin: '411001' });
  const deliverResponse = holdResponse('/geosegment/');
  const { segments } = await openHome();
  await waitFor(async () => expect(await getReceivedRequests('/segments?')).toHaveLength(1));
  await deliverResponse();
  expect(await segments()).toBe('&sg=ALL&sg=MEMBERSHIP&geosegment=WEST');
});

test('if the home page is opened again while it is loading, no second request is sent', async () => {
  const { store, segments } = await openHome();
  store.dispatch(homePageRequest({}));
  await segments();
  expect(await getReceivedRequests('uberhomepage')).toHaveLength(1);
});

test("a newly chosen location isn't overwritten by the response for the old one", async () => {
  setStoredValues({ _kvnupin: '411001' });
  const deliverResponse = holdResponse('/geosegment/');
  const { store, segments } = await openHome();
  store.dispatch(changeLocationSuccess({ pincode: '600001', city: 'CHENNAI', geosegment: 'SOUTH' }));
  await deliverResponse();
  expect(await segments()).toBe('&geosegment=SOUTH');
  expect(getDeliveryLocation(store.getState()).city).toBe('CHENNAI');
});

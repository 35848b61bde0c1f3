import { useRoute } from '@react-navigation/native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useSelector } from 'react-redux';
import type { UnknownAction } from 'redux';
import { SESSION } from '@/config/actionTypes';
import {
  getRecommendationsResponse,
  homeRecommendationsSuccess,
  recommendationsFailure,
  recommendationsInit,
  requestRecommendations,
} from '@/features/catalogue/state/recommendations';
import { useLoadRecommendations } from '@/features/home/screens/useLoadRecommendations';
import { toApiFailure } from '@/services/http';
import { navigate, navigationRef } from '@/services/navigation/navigation';
import { getUserInfo, userRequestSuccess } from '@/services/session/user';
import { getReceivedRequests, resetAppAndSandbox, simulateFault } from '../../../../jest/app';
import { openRoute } from '../../../../jest/route';
import PersonalWidget from './PersonalWidget';

beforeEach(resetAppAndSandbox);

const component = { type: 'KVNAPIComponent', layoutType: 'UnbxdRecs', layoutName: 'BEST' };
const slot = { components: [component] };
const prices = { price: 999, wasPrice: 1499, employeePrice: 900 };
const widgets = [
  { widgetTitle: 'Recently viewed', recommendations: [{ ...prices, title: 'Scarf', uniqueId: '1' }] },
  {
    widgetTitle: 'Best sellers',
    recommendations: [
      { ...prices, title: 'Kurta', uniqueId: '2' },
      { ...prices, title: 'Saree', uniqueId: '3' },
    ],
  },
];
const dataOf = ({ url }: { url: string }) => JSON.parse(new URL(url).searchParams.get('data') ?? '');

test.each([
  ['UberHome', { pageType: 'UBER_HOME', type: 'HOME', catlevel1Name: undefined }, 'pageType=HOME'],
  [
    'Department',
    { pageType: 'CATEGORY', type: 'CATEGORY', catlevel1Name: 'women' },
    'pageType=CATEGORY&catlevel1Name=women',
  ],
] as const)(
  "the page %s shows the recommendations that its editors chose, with the shopper's prices",
  async (page, wish, query) => {
    function Page() {
      useLoadRecommendations([slot], wish);
      return <PersonalWidget component={component} slot={slot} slotPosition={1} page={page} />;
    }
    await simulateFault({ match: '/recommendation', times: 2, status: 200, body: { response: { widgets } } });
    const { store } = await openRoute(page, { did: wish.catlevel1Name }, () => {
      const { name } = useRoute();
      const { customerPK } = useSelector(getUserInfo);
      return name === page && customerPK && <Page />;
    });
    act(() => {
      store.dispatch(userRequestSuccess({ customerPK: '88', isEmployee: true }));
    });
    const kurta = await screen.findByRole('link', { name: /Kurta/ });
    expect(kurta).toHaveTextContent('Kurta₹900 ₹1,499');
    expect(screen.queryByText('Scarf')).toBeNull();

    // The products come into view. "Kurta" does so twice.
    for (const name of ['Kurta', 'Kurta', 'Saree']) fireEvent(screen.getByText(name), 'change', true);
    await waitFor(async () =>
      expect((await getReceivedRequests('1p.jpg')).map(dataOf)).toMatchObject([{ pids_list: ['2', '3'] }]),
    );

    act(() => navigate('/in/en/cart'));
    act(() => navigationRef.goBack());
    await waitFor(async () => {
      const queries = (await getReceivedRequests('/recommendation')).map(({ url }) => url.split('?')[1]);
      expect(queries).toEqual([`${query}&uid=uid-88`, `${query}&uid=uid-88`]);
    });
  },
);

test("a department doesn't show another department's recommendations, even if they arrive later", async () => {
  const createResponse = (title: string) => ({
    status: 200,
    body: { response: { widgets: [{ widgetTitle: 'Best', recommendations: [{ title }] }] } },
  });
  await simulateFault({ match: 'catlevel1Name=women', delayMs: 50, ...createResponse('Saree') });
  await simulateFault({ match: 'catlevel1Name=men', ...createResponse('Chinos') });
  const { store, until } = await openRoute('Department', { did: 'men' }, () => (
    <PersonalWidget component={component} slot={slot} slotPosition={1} page="Department" />
  ));
  for (const catlevel1Name of ['women', 'men']) {
    store.dispatch(requestRecommendations({ pageType: 'CATEGORY', catlevel1Name, unbxdUserId: 'uid-88' }));
  }
  await act(() =>
    until((state) =>
      JSON.stringify(getRecommendationsResponse(state).data.categoryRecommendations)?.includes('Saree'),
    ),
  );
  screen.getByText('Chinos');
  expect(screen.queryByText('Saree')).toBeNull();
});

test('recommendations stay until new ones arrive or a member signs out', async () => {
  const { store } = await openRoute('UberHome', {}, () => (
    <PersonalWidget component={component} slot={slot} slotPosition={1} page="UberHome" />
  ));
  const createResponse = (title: string) =>
    homeRecommendationsSuccess({
      response: { widgets: [{ widgetTitle: 'Best sellers', recommendations: [{ title }] }] },
    });
  const shown = (...actions: UnknownAction[]) => {
    act(() => actions.forEach(store.dispatch));
    return ['Kurta', 'Saree'].filter((title) => screen.queryByText(title));
  };
  const member = (customerPK: string) => userRequestSuccess({ customerPK });
  expect(shown(createResponse('Kurta'))).toEqual(['Kurta']);
  // A product page requests other recommendations, and a guest may sign in there.
  expect(shown(recommendationsInit(), member('88'))).toEqual(['Kurta']);
  expect(shown(createResponse('Saree'))).toEqual(['Saree']);
  expect(shown(recommendationsFailure(toApiFailure(new Error())))).toEqual(['Saree']);
  expect(shown({ type: SESSION.ENDED })).toEqual([]);
  expect(shown(member('89'))).toEqual([]);
  expect(shown(createResponse('Kurta'))).toEqual(['Kurta']);
  expect(shown(member('88'), recommendationsInit())).toEqual([]);
});

import { type RouteProp, useRoute } from '@react-navigation/native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { configRequestSuccess } from '@/app/configuration/configSelectors';
import { navigate, navigationRef } from '@/app/navigation/navigation';
import { HOME_PATH, type Routes } from '@/app/navigation/routes';
import { LayerHost } from '@/ui/views/Layer';
import { fault, freshStart, sdkEvents } from '../../../../jest/app';
import { openRoute } from '../../../../jest/route';
import { DepartmentCommonDrawer } from './DepartmentCommonDrawer';
import UberHomePage from './UberHomePage';

beforeEach(freshStart);

test('a home page that could not be had is asked for again when the shopper returns', async () => {
  const match = 'cmsPage/uberhomepage';
  await fault({ match, status: 500 });
  await fault({ match, status: 200, body: { slots: [{ slotId: 'hero' }] } });
  const { until } = await openRoute('UberHome', { path: HOME_PATH }, () =>
    useRoute<RouteProp<Routes>>().params?.path === HOME_PATH ? <UberHomePage /> : null,
  );
  await act(() => until(({ uberHomePageReducer }) => uberHomePageReducer.error));
  expect(screen.queryByText('What are you looking for?')).toBeNull();

  act(() => navigate('/in/en/cart'));
  act(() => navigationRef.goBack());
  await screen.findByText('What are you looking for?');
});

test('the categories come by themselves, and lead in two steps to a page', async () => {
  const { store } = await openRoute('Cart', {}, () => (
    <LayerHost>{useRoute().name === 'UberHome' && <DepartmentCommonDrawer page="UberHome" />}</LayerHost>
  ));
  store.dispatch(configRequestSuccess({ enabledUHPDeptDialogue: true, uhpDeptTimerinSec: 1 }));
  act(() => navigate());
  fireEvent.press(await screen.findByRole('button', { name: 'Women' }));
  fireEvent.press(screen.getByRole('button', { name: 'Sarees' }));
  expect(navigationRef.getCurrentRoute()).toMatchObject({ name: 'Listing' });
  await waitFor(async () =>
    expect((await sdkEvents('uberHomepage')).map(({ data }) => data.event_action)).toEqual([
      'Viewed',
      'Category1 Clicked',
      'Category2 Clicked',
    ]),
  );
});

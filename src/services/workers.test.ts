import { LOGOUT_API } from '@/config/actionTypes';
import { loadShopperSummary } from '@/features/loyalty/state/shopperSummary';
import { resetAppAndSandbox, startApp } from '../../jest/app';

test("an error in one worker doesn't stop others, and only its type is logged", async () => {
  await resetAppAndSandbox();
  const logged = jest.spyOn(console, 'error').mockImplementation();
  const { store, until } = startApp();
  store.dispatch({ type: LOGOUT_API.START, payload: null });
  store.dispatch(loadShopperSummary({ concept: 'auralis', country: 'in', lang: 'en', userId: '1' }));
  await until(({ landingPageReducer }) => landingPageReducer.fetched);
  expect(logged.mock.calls).toEqual([['LOGOUT_API_START:', 'TypeError']]);
  logged.mockRestore();
});

import { resetAppAndSandbox, simulateFault, startApp } from '../../../../jest/app';
import {
  chatGptQueryRequest,
  chatGptSelectedGender,
  chatGptUnbxdRequest,
  getChatGptUnbxdQueryState,
} from '../state/smartSearch';

beforeEach(resetAppAndSandbox);

test('the shopper chooses "Women" or "Men" once, and later questions use this choice too', async () => {
  const { store, until } = startApp();
  const entry = (at: number) => getChatGptUnbxdQueryState(store.getState())[at];
  const found = (at: number) => entry(at)?.results?.map(({ category, keyword }) => `${category}: ${keyword}`);

  store.dispatch(chatGptQueryRequest({ searchedQuery: 'something for a wedding' }));
  await until(() => entry(0)?.genderGroups);
  expect(entry(0)).toMatchObject({ genderGroups: ['Women', 'Men'] });
  expect(found(0)).toBeUndefined();

  store.dispatch(chatGptSelectedGender({ selectedGender: 'Men', uniqueId: 0 }));
  store.dispatch(chatGptUnbxdRequest({ selectedGender: 'Men', uniqueId: 0 }));
  await until(() => found(0));
  store.dispatch(chatGptQueryRequest({ searchedQuery: 'and for the office' }));
  await until(() => found(1));
  expect(found(0)).toEqual(['Men: festive kurta']);
  expect(found(1)).toEqual(['Men: office shirt', 'Men: chinos']);
});

test('a chat response without keywords counts as a failure', async () => {
  const { store, until } = startApp();
  const body = { choices: [{ message: { content: 'Here are some ideas!' } }] };
  await simulateFault({ match: 'chat/completions', times: 1, status: 200, body });
  store.dispatch(chatGptQueryRequest({ searchedQuery: 'a gift' }));
  await until(({ chatGptQueryReducer }) => chatGptQueryReducer.error);
  expect(store.getState().chatGptQueryReducer.error).toMatchObject({
    statusText: 'Chat gpt json parse failed',
  });
});

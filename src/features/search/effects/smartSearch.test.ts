import { resetAppAndSandbox, simulateFault, startApp } from '../../../../jest/app';
import {
  getSmartSearchEntries,
  selectGenderGroup,
  smartSearchQuestionRequest,
  smartSearchResultsRequest,
} from '../state/smartSearch';

beforeEach(resetAppAndSandbox);

test('the shopper chooses "Women" or "Men" once, and later questions use this choice too', async () => {
  const { store, until } = startApp();
  const entry = (at: number) => getSmartSearchEntries(store.getState())[at];
  const found = (at: number) => entry(at)?.results?.map(({ category, keyword }) => `${category}: ${keyword}`);

  store.dispatch(smartSearchQuestionRequest({ searchedQuery: 'something for a wedding' }));
  await until(() => entry(0)?.genderGroups);
  expect(entry(0)).toMatchObject({ genderGroups: ['Women', 'Men'] });
  expect(found(0)).toBeUndefined();

  store.dispatch(selectGenderGroup({ selectedGender: 'Men', uniqueId: 0 }));
  store.dispatch(smartSearchResultsRequest({ selectedGender: 'Men', uniqueId: 0 }));
  await until(() => found(0));
  store.dispatch(smartSearchQuestionRequest({ searchedQuery: 'and for the office' }));
  await until(() => found(1));
  expect(found(0)).toEqual(['Men: festive kurta']);
  expect(found(1)).toEqual(['Men: office shirt', 'Men: chinos']);
});

test('a chat response without keywords counts as a failure', async () => {
  const { store, until } = startApp();
  const body = { choices: [{ message: { content: 'Here are some ideas!' } }] };
  await simulateFault({ match: 'chat/completions', times: 1, status: 200, body });
  store.dispatch(smartSearchQuestionRequest({ searchedQuery: 'a gift' }));
  await until(({ chatGptQueryReducer }) => chatGptQueryReducer.error);
  expect(store.getState().chatGptQueryReducer.error).toMatchObject({
    statusText: 'Chat gpt json parse failed',
  });
});

import { act, fireEvent, screen } from '@testing-library/react-native';
import { freshStart, received } from '../../../../jest/app';
import { openRoute } from '../../../../jest/route';
import { getRecentSearches, rememberSearch } from '../api/recentSearches';
import Search from './Search';

const field = () => screen.getByLabelText('What are you looking for?');
const type = (text: string) => fireEvent.changeText(field(), text);
const pass = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));

beforeEach(async () => {
  jest.useFakeTimers();
  await freshStart();
});
afterEach(() => jest.useRealTimers());

test('the field takes letters, digits and blanks, and suggests once the shopper pauses', async () => {
  await openRoute('Search', {}, Search);
  for (const [typed, shown] of [
    ['t-', 't'],
    [' ', 't'],
    ['a-b-c', 'ab-c'],
    ['<script>x</script>top=', 'top'],
    ['jean', 'jean'],
    ['jeans', 'jeans'],
  ] as const) {
    type(typed);
    expect(field().props.value).toBe(shown);
    await pass(200);
  }
  await pass(100);
  const asked = (await received('version=V2')).map(({ url }) => new URL(url).searchParams.get('q'));
  expect(asked).toEqual(['jeans']);
  screen.getByText('Jeans & Trousers');

  type('je');
  expect(screen.queryByText('Jeans & Trousers')).toBeNull();
});

test('the last five searches are kept, each once', async () => {
  for (const term of ['jeans', 'shirt', 'dress', 'saree', 'shirt', 'to', 'kurta', 'Shirt']) {
    await rememberSearch(term);
  }
  expect(await getRecentSearches()).toEqual(['Shirt', 'kurta', 'shirt', 'saree', 'dress']);
  await openRoute('Search', {}, Search);
  fireEvent.press(await screen.findByLabelText('Forget saree'));
  await pass(0);
  expect(await getRecentSearches()).toEqual(['Shirt', 'kurta', 'shirt', 'dress']);
  fireEvent.press(screen.getByText('Clear all'));
  expect(screen.queryByText('Recent searches')).toBeNull();
});

import { freshStart } from '../../../jest/app';
import { namesOf, openRoute } from '../../../jest/route';

jest.mock('build:concept', () => ({ BUILD_CONCEPT: 'nesterra' }));

beforeEach(freshStart);

test('a product page of Nesterra offers the departments, and its mark in place of a title', async () => {
  await openRoute('Product', { path: '/in/en/p/1' });
  expect(namesOf('header')).toEqual([]);
  expect(namesOf('button')).toEqual([
    'header back btn icon',
    'left header logo',
    'Search',
    'right header department cta',
    'Basket',
  ]);
});

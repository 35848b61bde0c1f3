import { getCache, hasCache, setCache } from './imageSizeCache';

test('when the cache contains 500 sizes, it keeps them and ignores new ones', () => {
  const size = { width: 1, height: 1 };
  for (let index = 0; index <= 500; index++) setCache(`${index}`, size);
  expect([hasCache('499'), hasCache('500')]).toEqual([true, false]);
  setCache('0', { width: 2, height: 2 });
  expect(getCache('0')).toEqual(size);
});

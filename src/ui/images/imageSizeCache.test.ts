import { getCache, hasCache, setCache } from './imageSizeCache';

test('a full cache ignores new sizes, and keeps the 500 that it has', () => {
  const size = { width: 1, height: 1 };
  for (let index = 0; index <= 500; index++) setCache(`${index}`, size);
  expect([hasCache('499'), hasCache('500')]).toEqual([true, false]);
  setCache('0', { width: 2, height: 2 });
  expect(getCache('0')).toEqual(size);
});

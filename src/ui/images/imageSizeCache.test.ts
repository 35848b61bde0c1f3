import { getLoadedImageSize, saveLoadedImageSize, wasImageLoaded } from './imageSizeCache';

test('when the cache contains 500 sizes, it keeps them and ignores new ones', () => {
  const size = { width: 1, height: 1 };
  for (let index = 0; index <= 500; index++) saveLoadedImageSize(`${index}`, size);
  expect([wasImageLoaded('499'), wasImageLoaded('500')]).toEqual([true, false]);
  saveLoadedImageSize('0', { width: 2, height: 2 });
  expect(getLoadedImageSize('0')).toEqual(size);
});

import { File } from 'expo-file-system';
import { cacheGif } from './gifCache';

const DAYS_15_MS = 15 * 24 * 60 * 60 * 1000;
const download = jest.spyOn(File, 'downloadFileAsync');

const setTime = (now: number) => jest.spyOn(Date, 'now').mockReturnValue(now);

beforeEach(() => {
  download.mockClear();
  // Expo's simulated files have modification times that begin at 0.
  setTime(0);
});

test('a cached GIF is used for 15 days, and not for another GIF with the same file name', async () => {
  const copy = await cacheGif('https://a.example/1/sale.gif');
  const other = await cacheGif('https://a.example/2/sale.gif');
  expect(copy).toMatch(/^file:\/\//);
  expect(other).not.toBe(copy);
  expect(download).toHaveBeenCalledTimes(2);

  const downloadTime = new File(copy).modificationTime ?? 0;
  setTime(downloadTime + DAYS_15_MS);
  expect(await cacheGif('https://a.example/1/sale.gif')).toBe(copy);
  expect(download).toHaveBeenCalledTimes(2);
  setTime(downloadTime + DAYS_15_MS + 1);
  expect(await cacheGif('https://a.example/1/sale.gif')).toBe(copy);
  expect(download).toHaveBeenCalledTimes(3);
});

test('if two images load the same GIF at the same time, it is downloaded once', async () => {
  const [one, two] = await Promise.all([
    cacheGif('https://a.example/twice.gif'),
    cacheGif('https://a.example/twice.gif'),
  ]);
  expect(one).toBe(two);
  expect(download).toHaveBeenCalledTimes(1);
});

test('if a download fails, the GIF is shown from the web and no incomplete file is kept', async () => {
  const log = jest.spyOn(console, 'error').mockImplementation();
  const address = 'https://a.example/broken.gif';
  download.mockImplementationOnce(async (_, destination) => {
    (destination as File).write('GIF89');
    throw new Error('Connection lost');
  });
  expect(await cacheGif(address)).toBe(address);
  expect(log).toHaveBeenCalledWith('GIF cache error:', 'Error');
  log.mockRestore();

  const copy = await cacheGif(address);
  expect(await new File(copy).text()).toMatch(/broken\.gif$/);
});

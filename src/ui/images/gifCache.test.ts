import { File } from 'expo-file-system';
import { getCachedGif } from './gifCache';

const DAYS_15 = 15 * 24 * 60 * 60 * 1000;
const download = jest.spyOn(File, 'downloadFileAsync');

// Expo's test files count their modification time from 0.
const at = (now: number) => jest.spyOn(Date, 'now').mockReturnValue(now);

beforeEach(() => {
  download.mockClear();
  at(0);
});

test('a cached GIF is used for 15 days, and not mixed up with another of the same name', async () => {
  const copy = await getCachedGif('https://a.example/1/sale.gif');
  const other = await getCachedGif('https://a.example/2/sale.gif');
  expect(copy).toMatch(/^file:\/\//);
  expect(other).not.toBe(copy);
  expect(download).toHaveBeenCalledTimes(2);

  const loaded = new File(copy).modificationTime ?? 0;
  at(loaded + DAYS_15);
  expect(await getCachedGif('https://a.example/1/sale.gif')).toBe(copy);
  expect(download).toHaveBeenCalledTimes(2);
  at(loaded + DAYS_15 + 1);
  expect(await getCachedGif('https://a.example/1/sale.gif')).toBe(copy);
  expect(download).toHaveBeenCalledTimes(3);
});

test('images that load the same GIF at the same time share one download', async () => {
  const [one, two] = await Promise.all([
    getCachedGif('https://a.example/twice.gif'),
    getCachedGif('https://a.example/twice.gif'),
  ]);
  expect(one).toBe(two);
  expect(download).toHaveBeenCalledTimes(1);
});

test('a failed download shows the remote GIF and leaves no file behind', async () => {
  const log = jest.spyOn(console, 'error').mockImplementation();
  const address = 'https://a.example/broken.gif';
  download.mockImplementationOnce(async (_, destination) => {
    (destination as File).write('GIF89');
    throw new Error('Connection lost');
  });
  expect(await getCachedGif(address)).toBe(address);
  expect(log).toHaveBeenCalledWith('GIF cache error:', 'Error');
  log.mockRestore();

  const copy = await getCachedGif(address);
  expect(await new File(copy).text()).toMatch(/broken\.gif$/);
});

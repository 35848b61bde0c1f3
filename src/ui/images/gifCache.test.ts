import { File } from 'expo-file-system';
import { getCachedGif } from './gifCache';

const DAYS_15 = 15 * 24 * 60 * 60 * 1000;
const download = jest.spyOn(File, 'downloadFileAsync');

// Expo's files for tests count time in steps of their own, from 0.
const at = (now: number) => jest.spyOn(Date, 'now').mockReturnValue(now);

beforeEach(() => {
  download.mockClear();
  at(0);
});

test('a copy is kept for 15 days, apart from others of the same name', async () => {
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

test('pictures that ask at the same time share a download', async () => {
  const [one, two] = await Promise.all([
    getCachedGif('https://a.example/twice.gif'),
    getCachedGif('https://a.example/twice.gif'),
  ]);
  expect(one).toBe(two);
  expect(download).toHaveBeenCalledTimes(1);
});

test('a download that breaks off shows the remote picture and leaves no copy', async () => {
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

import { Directory, File, Paths } from 'expo-file-system';
import { Platform } from 'react-native';
import { DEFAULT_ASSETS_URL } from '@/config/appConstants';
import { getReceivedRequests, resetAppAndSandbox, simulateFault } from '../../../jest/app';
import { cacheVideo } from './';

const DAYS_30 = 30 * 24 * 60 * 60 * 1000;
const VIDEO_TEXT = 'the whole film';
const videoResponse = { status: 200, body: VIDEO_TEXT };
const videos = new Directory(Paths.document, 'videos');
const anyLocalFile = expect.stringMatching(/^file:/);

let activeDownloads = 0;
let maxActiveDownloads = 0;

/** Simulates a download that leaves a partial file if it fails. */
async function download(address: string, to: File | Directory) {
  maxActiveDownloads = Math.max(maxActiveDownloads, ++activeDownloads);
  const file = to as File;
  try {
    file.write('the who');
    const response = await fetch(address);
    file.write(await response.text());
    if (!response.ok) throw new Error(`response has status ${response.status}`);
    return file;
  } finally {
    activeDownloads--;
  }
}

const toAssetUrl = (name: string) => DEFAULT_ASSETS_URL + name;
const loadVideo = (name: string, player = new AbortController()) =>
  cacheVideo(toAssetUrl(name), player.signal);
const countRequests = async (name: string) => (await getReceivedRequests(name)).length;

/** Advances the time in small steps, so that the sandbox can respond in between. */
async function advanceTime(time: number) {
  for (let passed = 0; passed < time; passed += 100) {
    await new Promise(setImmediate);
    await jest.advanceTimersByTimeAsync(100);
  }
}

beforeEach(async () => {
  jest.useFakeTimers({ now: 0, doNotFake: ['setImmediate', 'nextTick'] });
  jest.spyOn(File, 'downloadFileAsync').mockImplementation(download);
  jest.spyOn(console, 'error').mockImplementation();
  if (videos.exists) videos.delete();
  await resetAppAndSandbox();
});
afterEach(() => jest.restoreAllMocks());

test('a video is downloaded once and kept for 30 days', async () => {
  await simulateFault({ match: 'kept.mp4', times: 2, ...videoResponse });
  const copy = await loadVideo('kept.mp4');
  expect(await new File(copy).text()).toBe(VIDEO_TEXT);

  const loaded = new File(copy).modificationTime ?? 0;
  jest.setSystemTime(loaded + DAYS_30);
  expect(await loadVideo('kept.mp4')).toBe(copy);
  expect(await countRequests('kept.mp4')).toBe(1);
  jest.setSystemTime(loaded + DAYS_30 + 1);
  expect(await loadVideo('kept.mp4')).toBe(copy);
  expect(await countRequests('kept.mp4')).toBe(2);
});

test.each([
  ['a "not found" page', { status: 404, body: 'Not found' }],
  ['a lost connection', { drop: 'after' as const }],
  ['an empty response', { status: 200, body: '' }],
])('after %s, there is no video file on the phone, and the next download works', async (_, failure) => {
  await simulateFault({ match: 'broken.mp4', times: 3, ...failure });
  const loading = loadVideo('broken.mp4');
  await advanceTime(2900);
  expect(await countRequests('broken.mp4')).toBe(2);
  await advanceTime(300);
  expect(await loading).toBe(toAssetUrl('broken.mp4'));
  expect(videos.list()).toEqual([]);

  await simulateFault({ match: 'broken.mp4', ...videoResponse });
  expect(await new File(await loadVideo('broken.mp4')).text()).toBe(VIDEO_TEXT);
});

test('if a video downloads too slowly, it plays from the server, and next time from the phone', async () => {
  await simulateFault({ match: 'slow.mp4', delayMs: 31000, ...videoResponse });
  const loading = loadVideo('slow.mp4');
  await advanceTime(30000);
  expect(await loading).toBe(toAssetUrl('slow.mp4'));
  // If the app is closed now, its next start must not find half a video.
  expect(videos.list()).toEqual([]);
  await advanceTime(1200);
  expect(await loadVideo('slow.mp4')).toEqual(anyLocalFile);
  expect(await countRequests('slow.mp4')).toBe(1);
});

test('one video is downloaded at a time, and closing a player only cancels its own requests', async () => {
  await simulateFault({ match: 'first.mp4', delayMs: 1000, ...videoResponse });
  await simulateFault({ match: 'shared.mp4', ...videoResponse });
  const player = new AbortController();
  const first = loadVideo('first.mp4');
  loadVideo('shared.mp4', player);
  loadVideo('unseen.mp4', player);
  const players = [loadVideo('shared.mp4'), loadVideo('shared.mp4')];
  player.abort();
  await advanceTime(1500);

  expect(await Promise.all([first, ...players])).toEqual([anyLocalFile, anyLocalFile, anyLocalFile]);
  expect([await countRequests('shared.mp4'), await countRequests('unseen.mp4'), maxActiveDownloads]).toEqual([
    1, 0, 1,
  ]);
});

test('the oldest video is deleted when there are more than 20', async () => {
  videos.create();
  const [renewed, oldest, ...others] = Array.from({ length: 20 }, (_, i) => new File(videos, `${i}.mp4`));
  for (const file of [renewed, oldest, ...others, renewed]) file?.write(VIDEO_TEXT);
  await simulateFault({ match: 'latest.mp4', ...videoResponse });
  expect(new File(await loadVideo('latest.mp4')).exists).toBe(true);
  expect(videos.list()).toHaveLength(20);
  expect(oldest?.exists).toBe(false);
});

test("videos with the same name in different folders don't replace each other", async () => {
  await simulateFault({ match: 'My%20Video', times: 2, ...videoResponse });
  const copies = [await loadVideo('1/My%20Video(1).mp4'), await loadVideo('2/My%20Video(1).mp4')];
  expect(copies).toEqual([1, 2].map(() => expect.stringMatching(/-My_20Video_1_\.mp4$/)));
  expect(new Set(copies).size).toBe(2);
});

test('on Android, the file of a video is named after a hash of its URL', async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  videos.create();
  const copy = new File(videos, '17862.mp4');
  copy.write(VIDEO_TEXT);
  expect(await cacheVideo('abc', new AbortController().signal)).toBe(copy.uri);
});

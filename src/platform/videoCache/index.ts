/** Videos that a shopper has looked at are kept on the phone. All players share one queue of downloads. */
import { Directory, File, Paths } from 'expo-file-system';
import { Platform } from 'react-native';
import { logFailure } from '@/platform/log';
import { downloadFile, getFreshCopy } from '../files';

const MAX_AGE_MS = 30 * 24 * 60 * 60 * 1000;
const MAX_BYTES = 500 * 1024 * 1024;
const MAX_FILES = 20;
const MAX_ATTEMPTS = 3;

const videos = new Directory(Paths.document, 'videos');

const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time));

function createHash(address: string) {
  const hash = address.split('').reduce((sum, unit) => (sum * 31 + unit.charCodeAt(0)) | 0, 0);
  return Math.abs(hash).toString(16);
}

function getSafeFileName(address: string) {
  const hash = createHash(address);
  if (Platform.OS !== 'ios') return `${hash}.mp4`;
  const name = address
    .replace(/\?.*/s, '')
    .replace(/.*\//s, '')
    .replace(/[^a-z0-9.]+/gi, '_')
    .replace(/^_|_$/g, '');
  // Products may have videos of the same name.
  return `${hash}-${name || 'video.mp4'}`;
}

const getLocalFile = (address: string) => new File(videos, getSafeFileName(address));

function cleanupCache() {
  try {
    const files = videos.list().filter((entry) => entry instanceof File);
    files.sort((a, b) => (a.modificationTime ?? 0) - (b.modificationTime ?? 0));
    let bytes = files.reduce((sum, { size }) => sum + size, 0);
    let count = files.length;
    for (const file of files) {
      if (bytes <= MAX_BYTES && count <= MAX_FILES) return;
      bytes -= file.size;
      count--;
      file.delete();
    }
  } catch (error) {
    logFailure('Cache cleanup failed:', error);
  }
}

async function downloadVideo(address: string) {
  const copy = getLocalFile(address);
  for (let attempt = 1; ; attempt++) {
    try {
      // Another player may have asked for the same video.
      const kept = getFreshCopy(copy, MAX_AGE_MS);
      if (kept) return kept;
      const loaded = await downloadFile(address, copy);
      cleanupCache();
      return loaded;
    } catch (error) {
      logFailure(`Download attempt ${attempt} failed for ${address}:`, error);
      if (attempt === MAX_ATTEMPTS) throw error;
      await wait(1000 * attempt);
    }
  }
}

interface VideoRequest {
  address: string;
  leaving: AbortSignal;
  resolve: (copy: string) => void;
  reject: (error: unknown) => void;
}

const queue: VideoRequest[] = [];
let processing = false;

async function processDownloadQueue() {
  if (processing) return;
  processing = true;
  for (let request = queue.shift(); request; request = queue.shift()) {
    const { address, leaving, resolve, reject } = request;
    if (leaving.aborted) continue;
    await downloadVideo(address).then(resolve, reject);
    if (queue.length) await wait(100);
  }
  processing = false;
}

/** Gives up after a while. The download goes on, for the next time. */
function requestDownload(address: string, leaving: AbortSignal) {
  let timer: ReturnType<typeof setTimeout>;
  return new Promise<string>((resolve, reject) => {
    timer = setTimeout(reject, 30000, new Error('Download timeout'));
    leaving.addEventListener('abort', () => resolve(address));
    queue.push({ address, leaving, resolve, reject });
    processDownloadQueue();
  }).finally(() => clearTimeout(timer));
}

/** The address to play: that of the copy, or the given one when there can't be any. */
export async function getCachedVideo(address: string, leaving: AbortSignal) {
  try {
    videos.create({ idempotent: true });
    return getFreshCopy(getLocalFile(address), MAX_AGE_MS) ?? (await requestDownload(address, leaving));
  } catch (error) {
    logFailure('Video loading failed, falling back to direct URL:', error);
    return address;
  }
}

/** Keeps videos on the phone after the shopper has watched them. Downloads one video at a time. */
import { Directory, File, Paths } from 'expo-file-system';
import { Platform } from 'react-native';
import { logFailure } from '@/platform/log';
import { deleteIfExpired, downloadFile } from '../files';

const MAX_AGE_MS = 30 * 24 * 60 * 60 * 1000;
const MAX_BYTES = 500 * 1024 * 1024;
const MAX_FILES = 20;
const MAX_ATTEMPTS = 3;
/** How long a player waits for a download before it plays the video from the web. */
const MAX_WAIT_MS = 30_000;
/** Gives the page's own requests time to start between two videos. */
const PAUSE_BETWEEN_DOWNLOADS_MS = 100;

const videos = new Directory(Paths.document, 'videos');

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

function createHash(url: string) {
  const hash = url.split('').reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) | 0, 0);
  return Math.abs(hash).toString(16);
}

/** Returns the name of the file that contains the local copy of a video. */
function getSafeFileName(url: string) {
  const hash = createHash(url);
  if (Platform.OS !== 'ios') return `${hash}.mp4`;
  // An iPhone recognises a video's format only by the extension of its file. So use the last part of the URL's path,
  // without special characters.
  const name = url
    .replace(/\?.*/s, '')
    .replace(/.*\//s, '')
    .replace(/[^a-z0-9.]+/gi, '_')
    .replace(/^_|_$/g, '');
  // Different products may have videos with the same name.
  return `${hash}-${name || 'video.mp4'}`;
}

const getVideoFile = (url: string) => new File(videos, getSafeFileName(url));

/** Deletes the oldest videos until the cache is small enough. */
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

/** Downloads a video and returns the URL of the local copy. Throws after three failed attempts. */
async function downloadVideo(url: string) {
  const file = getVideoFile(url);
  for (let attempt = 1; ; attempt++) {
    try {
      deleteIfExpired(file, MAX_AGE_MS);
      // Another player may have downloaded the same video in the meantime.
      if (file.exists) return file.uri;
      const localUrl = await downloadFile(url, file);
      cleanupCache();
      return localUrl;
    } catch (error) {
      logFailure(`Download attempt ${attempt} failed for ${url}:`, error);
      if (attempt === MAX_ATTEMPTS) throw error;
      await wait(1000 * attempt);
    }
  }
}

interface VideoRequest {
  url: string;
  /** Aborted when the player is closed. */
  signal: AbortSignal;
  resolve: (localUrl: string) => void;
  reject: (error: unknown) => void;
}

const queue: VideoRequest[] = [];
let isDownloading = false;

/** Downloads the queued videos one after the other. Skips those whose player has been closed. */
async function processDownloadQueue() {
  if (isDownloading) return;
  isDownloading = true;
  for (let request = queue.shift(); request; request = queue.shift()) {
    const { url, signal, resolve, reject } = request;
    if (signal.aborted) continue;
    await downloadVideo(url).then(resolve, reject);
    if (queue.length) await wait(PAUSE_BETWEEN_DOWNLOADS_MS);
  }
  isDownloading = false;
}

/**
 * Puts a video in the queue and returns the URL of its local copy. Throws after 30 seconds, but the download continues in
 * the background, so that the copy can be used the next time. If the player is closed, returns the given URL.
 */
function queueDownload(url: string, signal: AbortSignal) {
  let timer: ReturnType<typeof setTimeout>;
  return new Promise<string>((resolve, reject) => {
    timer = setTimeout(() => reject(new Error('Download timeout')), MAX_WAIT_MS);
    const resolveWithOriginalUrl = () => resolve(url);
    signal.addEventListener('abort', resolveWithOriginalUrl);
    queue.push({ url, signal, resolve, reject });
    processDownloadQueue();
  }).finally(() => clearTimeout(timer));
}

/**
 * Returns the URL of the video's copy on the phone, and downloads the video first if needed. If that fails or takes too
 * long, returns the given URL. Abort the signal when the player is closed.
 */
export async function cacheVideo(url: string, signal: AbortSignal) {
  try {
    videos.create({ idempotent: true });
    const file = getVideoFile(url);
    deleteIfExpired(file, MAX_AGE_MS);
    return file.exists ? file.uri : await queueDownload(url, signal);
  } catch (error) {
    logFailure('Video loading failed, falling back to direct URL:', error);
    return url;
  }
}

/** Names under which the web shop uses this code. */
export { cacheVideo as getCachedVideo };

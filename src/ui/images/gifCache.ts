/** Keeps GIFs on the phone for a while, because they are large and rarely change. */
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { getCachedFileUrl } from '@/platform/files';
import { logFailure } from '@/platform/log';

const MAX_AGE_MS = 15 * 24 * 60 * 60 * 1000;

async function findOrDownloadCopy(url: string) {
  try {
    return await getCachedFileUrl(url, `${bytesToHex(sha256(utf8ToBytes(url)))}.gif`, MAX_AGE_MS);
  } catch (error) {
    logFailure('GIF cache error:', error);
    return url;
  }
}

const pendingDownloads = new Map<string, Promise<string>>();

/** Returns the URL of the cached copy. If the download fails, returns the original URL. */
export function cacheGif(url: string) {
  // Images that show the same GIF share one download.
  const copy =
    pendingDownloads.get(url) ?? findOrDownloadCopy(url).finally(() => pendingDownloads.delete(url));
  pendingDownloads.set(url, copy);
  return copy;
}

/** Names under which the web shop uses this code. */
export { cacheGif as getCachedGif };

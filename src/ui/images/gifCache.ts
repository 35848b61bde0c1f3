/** Animated pictures are large and seldom change, so the phone keeps them for a while. */
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { cachedCopy } from '@/platform/files';
import { logFailure } from '@/platform/log';

const LIFE = 15 * 24 * 60 * 60 * 1000;

async function copyOf(address: string) {
  try {
    return await cachedCopy(address, `${bytesToHex(sha256(utf8ToBytes(address)))}.gif`, LIFE);
  } catch (error) {
    logFailure('GIF cache error:', error);
    return address;
  }
}

const underWay = new Map<string, Promise<string>>();

/** The address to show: that of the copy, or the given one when there can't be any. */
export function getCachedGif(address: string) {
  // Pictures that show the same animation at once share one download.
  const copy = underWay.get(address) ?? copyOf(address).finally(() => underWay.delete(address));
  underWay.set(address, copy);
  return copy;
}

import { File, Paths } from 'expo-file-system';
import { toReachableUrl } from '../hosts';

/** Returns the local URL of a cached file. Returns undefined if it's missing, or too old: then it's also deleted. */
export function getFreshCopy(file: File, maxAgeMs: number) {
  if (!file.exists) return undefined;
  if (Date.now() - (file.modificationTime ?? 0) <= maxAgeMs) return file.uri;
  file.delete();
  return undefined;
}

/** Downloads a whole file or throws. A failed download leaves no partial file behind. */
export async function downloadFile(address: string, file: File) {
  const partialFile = new File(Paths.cache, `${file.name}.part`);
  try {
    await File.downloadFileAsync(toReachableUrl(address), partialFile, { idempotent: true });
    // An empty response isn't an error for `downloadFileAsync`.
    if (!partialFile.size) throw new Error('Empty file');
    await partialFile.move(file, { overwrite: true });
    return file.uri;
  } catch (error) {
    if (partialFile.exists) partialFile.delete();
    throw error;
  }
}

/** Returns the local URL of a cached file. Downloads it first if it's missing or too old. */
export async function getCachedFile(address: string, name: string, maxAgeMs: number) {
  const file = new File(Paths.cache, name);
  return getFreshCopy(file, maxAgeMs) ?? (await downloadFile(address, file));
}

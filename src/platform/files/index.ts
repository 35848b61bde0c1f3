import { File, Paths } from 'expo-file-system';
import { toSandboxUrlIfNeeded } from '../hosts';

export function deleteIfExpired(file: File, maxAgeMs: number) {
  const isExpired = file.exists && Date.now() - (file.modificationTime ?? 0) > maxAgeMs;
  if (isExpired) file.delete();
}

/**
 * Downloads a URL to the given file, and returns the file's local URL. If the download fails, throws and leaves no
 * partial file behind.
 */
export async function downloadFile(url: string, file: File) {
  const partialFile = new File(Paths.cache, `${file.name}.part`);
  try {
    await File.downloadFileAsync(toSandboxUrlIfNeeded(url), partialFile, { idempotent: true });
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
export async function getCachedFileUrl(url: string, name: string, maxAgeMs: number) {
  const file = new File(Paths.cache, name);
  deleteIfExpired(file, maxAgeMs);
  return file.exists ? file.uri : downloadFile(url, file);
}

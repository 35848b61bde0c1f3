import { File, Paths } from 'expo-file-system';
import { toReachableUrl } from '../hosts';

/** The address of a copy that is no older than `life` milliseconds. An older one is deleted. */
export function getFreshCopy(copy: File, life: number) {
  if (!copy.exists) return undefined;
  if (Date.now() - (copy.modificationTime ?? 0) <= life) return copy.uri;
  copy.delete();
  return undefined;
}

/** Loads a whole file or none: a refusal or a broken line leaves nothing that could pass for the copy. */
export async function downloadFile(address: string, copy: File) {
  const part = new File(Paths.cache, `${copy.name}.part`);
  try {
    await File.downloadFileAsync(toReachableUrl(address), part, { idempotent: true });
    // An answer without a body counts as good too.
    if (!part.size) throw new Error('Empty file');
    await part.move(copy, { overwrite: true });
    return copy.uri;
  } catch (error) {
    if (part.exists) part.delete();
    throw error;
  }
}

/** The address of a copy on the phone, loaded anew when there is none or it is too old. */
export async function cachedCopy(address: string, name: string, life: number) {
  const copy = new File(Paths.cache, name);
  return getFreshCopy(copy, life) ?? (await downloadFile(address, copy));
}

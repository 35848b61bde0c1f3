import { File, Paths } from 'expo-file-system';
import { reachable } from '../hosts';

/** The address of a copy on the phone, loaded anew when there is none or it is older than `life` milliseconds. */
export async function cachedCopy(address: string, name: string, life: number) {
  const copy = new File(Paths.cache, name);
  if (copy.exists && Date.now() - (copy.modificationTime ?? 0) <= life) return copy.uri;
  // A download that breaks off may leave a part behind, which must not pass for the file. A refusal leaves none.
  const loaded = new File(Paths.cache, `${name}.part`);
  await File.downloadFileAsync(reachable(address), loaded, { idempotent: true });
  await loaded.move(copy, { overwrite: true });
  return copy.uri;
}

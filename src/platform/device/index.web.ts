import release from '@/config/release.json';
import type { Device } from './types';

const DEVICE_ID_KEY = 'device-id';

/** A browser has no build of its own: it stands for a phone with the current release. */
export const device: Device = {
  version: release.version,
  buildNumber: String(release.build),
  uniqueId: async () => {
    const known = localStorage.getItem(DEVICE_ID_KEY);
    if (known) return known;
    const made = crypto.randomUUID();
    localStorage.setItem(DEVICE_ID_KEY, made);
    return made;
  },
};

import release from '@/config/release.json';
import type { Device } from './types';

const DEVICE_ID_KEY = 'device-id';

/** In a browser, no app is installed, so the version and build number are those of the latest release. */
export const device: Device = {
  version: release.version,
  buildNumber: String(release.build),
  uniqueId: async () => {
    const storedId = localStorage.getItem(DEVICE_ID_KEY);
    if (storedId) return storedId;
    const newId = crypto.randomUUID();
    localStorage.setItem(DEVICE_ID_KEY, newId);
    return newId;
  },
};

import type { Device } from '@/platform/device/types';

/** The phone of a test; a test may change its build. */
export const device: Device = {
  version: '1.0.0',
  buildNumber: '100',
  uniqueId: async () => '0123456789abcdef01234567',
};

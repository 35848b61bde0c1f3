import type { Device } from '@/platform/device/types';

/** The simulated phone. A test may change its version. */
export const device: Device = {
  version: '1.0.0',
  buildNumber: '100',
  uniqueId: async () => '0123456789abcdef01234567',
};

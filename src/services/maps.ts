import { settings } from 'build:settings';
import { Linking } from 'react-native';
import { toSandboxUrlIfNeeded } from '@/platform/hosts';
import { logFailure } from '@/platform/log';
import { buildUrl } from './http';

/** Opens the public map service, outside the app. */
export const openMap = (path: string, query: Record<string, string>) =>
  Linking.openURL(toSandboxUrlIfNeeded(buildUrl(`https://${settings.mapHost}/`, path, query))).catch(
    (error) => logFailure("Couldn't open map", error),
  );

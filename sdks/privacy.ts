/**
 * Keeps the data that the app and its SDKs store out of backups and off other phones. Also prevents iOS from storing
 * responses.
 */
import { mkdir } from 'node:fs/promises';
import path from 'node:path';
import {
  AndroidConfig,
  type ConfigPlugin,
  withAndroidManifest,
  withAppDelegate,
  withDangerousMod,
  withPlugins,
  XML,
} from 'expo/config-plugins';
import { addCode } from './nativeCode';

const RULES_FILE = 'data_extraction_rules';
/** All folders in which an Android app can store data. */
const EXCLUDED_FOLDERS = ['root', 'file', 'database', 'sharedpref', 'external'].map((domain) => ({
  $: { domain, path: '.' },
}));

/**
 * Writes a file that excludes all data from being copied to a new phone. Since Android 12, this would happen even if the
 * app allows no backups.
 */
const withTransferRules: ConfigPlugin = (config) =>
  withDangerousMod(config, [
    'android',
    async (mod) => {
      const resources = await AndroidConfig.Paths.getResourceFolderAsync(mod.modRequest.projectRoot);
      await mkdir(path.join(resources, 'xml'), { recursive: true });
      await XML.writeXMLAsync({
        path: path.join(resources, `xml/${RULES_FILE}.xml`),
        xml: {
          'data-extraction-rules': {
            'cloud-backup': { exclude: EXCLUDED_FOLDERS },
            'device-transfer': { exclude: EXCLUDED_FOLDERS },
          },
        },
      });
      return mod;
    },
  ]);

const withBackupRules: ConfigPlugin = (config) =>
  withAndroidManifest(config, (file) => {
    file.modResults = AndroidConfig.Manifest.ensureToolsAvailable(file.modResults);
    Object.assign(AndroidConfig.Manifest.getMainApplicationOrThrow(file.modResults).$, {
      'android:dataExtractionRules': `@xml/${RULES_FILE}`,
      'android:fullBackupContent': 'false',
      // These settings must replace the SDKs' own backup rules.
      'tools:replace': 'android:allowBackup,android:dataExtractionRules,android:fullBackupContent',
    });
    return file;
  });

/** Prevents iOS from storing responses, because it would store them unencrypted, together with the shopper's token. */
const withoutDiskCache: ConfigPlugin = (config) =>
  withAppDelegate(config, (file) =>
    addCode(
      file,
      { tag: 'no disk cache', below: /\) -> Bool \{/ },
      '    URLCache.shared = URLCache(memoryCapacity: 4 * 1024 * 1024, diskCapacity: 0)',
    ),
  );

const withPrivacy: ConfigPlugin = (config) =>
  withPlugins(config, [withTransferRules, withBackupRules, withoutDiskCache]);

export default withPrivacy;

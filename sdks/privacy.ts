/** Keeps what the app and its SDKs store on the phone, and prevents iOS from storing responses. */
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
/** Excludes everything that an Android app can store. */
const excludedFolders = ['root', 'file', 'database', 'sharedpref', 'external'].map((domain) => ({
  $: { domain, path: '.' },
}));

/** Since Android 12, a new phone copies the data of apps from the old one, even if the app allows no backups. */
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
            'cloud-backup': { exclude: excludedFolders },
            'device-transfer': { exclude: excludedFolders },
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
      // SDKs declare their own backup rules, which these replace.
      'tools:replace': 'android:allowBackup,android:dataExtractionRules,android:fullBackupContent',
    });
    return file;
  });

/** Keeps iOS from storing responses. It would store them unencrypted, with the requests and the shopper's token. */
const withoutDiskCache: ConfigPlugin = (config) =>
  withAppDelegate(config, (file) =>
    addCode(
      file,
      { tag: 'no disk cache', anchor: /\) -> Bool \{/, offset: 1 },
      '    URLCache.shared = URLCache(memoryCapacity: 4 * 1024 * 1024, diskCapacity: 0)',
    ),
  );

const withPrivacy: ConfigPlugin = (config) =>
  withPlugins(config, [withTransferRules, withBackupRules, withoutDiskCache]);

export default withPrivacy;

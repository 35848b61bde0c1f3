import { type ConfigPlugin, withPodfile, withSettingsGradle } from 'expo/config-plugins';

const PLUGIN = "'@config-plugins/react-native-branch'";

/**
 * Excludes the link service's Expo plugin from builds without its SDK. Expo would link the plugin anyway, and it
 * doesn't compile without the SDK.
 */
const withoutBranch: ConfigPlugin = (config) =>
  withSettingsGradle(
    withPodfile(config, (file) => {
      file.modResults.contents = file.modResults.contents.replace(
        /use_expo_modules!$/m,
        `use_expo_modules!(exclude: [${PLUGIN}])`,
      );
      return file;
    }),
    (file) => {
      file.modResults.contents = file.modResults.contents.replace(
        /^expoAutolinking\.useExpoModules/m,
        `expoAutolinking.exclude = [${PLUGIN}]; $&`,
      );
      return file;
    },
  );

export default withoutBranch;

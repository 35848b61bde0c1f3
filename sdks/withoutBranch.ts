import { type ConfigPlugin, withPodfile, withSettingsGradle } from 'expo/config-plugins';

const PLUGIN = "'@config-plugins/react-native-branch'";

/** Expo would link its half of the link service's SDK all the same, and find the other half missing. */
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

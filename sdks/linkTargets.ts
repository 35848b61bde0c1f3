/** What web pages link to beside pages. A phone hides from an app the others that it has not named. */
import { type ConfigPlugin, withAndroidManifest } from 'expo/config-plugins';

const SCHEMES = ['tel', 'mailto'];

const withAndroidQueries: ConfigPlugin = (config) =>
  withAndroidManifest(config, (file) => {
    const { queries } = file.modResults.manifest;
    const targets = {
      intent: SCHEMES.map((scheme) => ({
        action: [{ $: { 'android:name': 'android.intent.action.VIEW' } }],
        data: [{ $: { 'android:scheme': scheme } }],
      })),
    };
    // An earlier prebuild may have written them.
    if (!queries.some((known) => JSON.stringify(known) === JSON.stringify(targets))) queries.push(targets);
    return file;
  });

const withLinkSchemes: ConfigPlugin = ({ ios, ...config }) =>
  withAndroidQueries({
    ...config,
    ios: { ...ios, infoPlist: { ...ios?.infoPlist, LSApplicationQueriesSchemes: SCHEMES } },
  });

export default withLinkSchemes;

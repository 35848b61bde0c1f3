/**
 * Lets web pages in the app open the phone and mail apps. A phone hides these apps unless their schemes are declared.
 */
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
    // An earlier prebuild may have added them already.
    const isDeclared = queries.some((query) => JSON.stringify(query) === JSON.stringify(targets));
    if (!isDeclared) queries.push(targets);
    return file;
  });

const withLinkSchemes: ConfigPlugin = ({ ios, ...config }) =>
  withAndroidQueries({
    ...config,
    ios: { ...ios, infoPlist: { ...ios?.infoPlist, LSApplicationQueriesSchemes: SCHEMES } },
  });

export default withLinkSchemes;

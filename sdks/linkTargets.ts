/**
 * Lets web pages in the app open the phone's apps for calls and e-mails. A phone hides these apps unless the native
 * project declares the schemes of their links.
 */
import { type ConfigPlugin, withAndroidManifest } from 'expo/config-plugins';

const SCHEMES = ['tel', 'mailto'];

const withAndroidQueries: ConfigPlugin = (config) =>
  withAndroidManifest(config, (file) => {
    const { queries } = file.modResults.manifest;
    const linkQuery = {
      intent: SCHEMES.map((scheme) => ({
        action: [{ $: { 'android:name': 'android.intent.action.VIEW' } }],
        data: [{ $: { 'android:scheme': scheme } }],
      })),
    };
    // An earlier prebuild may have added this query already.
    const isDeclared = queries.some((query) => JSON.stringify(query) === JSON.stringify(linkQuery));
    if (!isDeclared) queries.push(linkQuery);
    return file;
  });

const withLinkSchemes: ConfigPlugin = ({ ios, ...config }) =>
  withAndroidQueries({
    ...config,
    ios: { ...ios, infoPlist: { ...ios?.infoPlist, LSApplicationQueriesSchemes: SCHEMES } },
  });

export default withLinkSchemes;

const path = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');
const { isSdkIncluded } = require('tsx/cjs/api').require('./sdks/index.ts', __filename);

const { BUILD_CONCEPT = 'auralis', SETTINGS = 'sandbox' } = process.env;

// By default, Expo replaces React Native's `fetch` on phones. The network log for developers can't see such requests.
process.env.EXPO_PUBLIC_USE_RN_FETCH = '1';

/**
 * These two modules differ between builds: `build:concept` names the shop, and `build:settings` contains the settings.
 * Everything that depends on them is chosen here, so Metro's cache never mixes the shops. For tests, see
 * jest.config.js.
 */
const buildModules = {
  'build:concept': path.join(__dirname, 'src/config/concept', `${BUILD_CONCEPT}.ts`),
  'build:settings': path.join(__dirname, 'settings', `${SETTINGS}.ts`),
};

/**
 * In browsers, this package's source code is used. Its compiled version would add all of React Native to the app's
 * size.
 */
const FLASH_LIST = '@shopify/flash-list';

const config = getDefaultConfig(__dirname);
// The browser's barcode reader is a .wasm file.
config.resolver.assetExts.push('wasm');
config.resolver.resolveRequest = (context, name, platform) => {
  if (buildModules[name]) return { type: 'sourceFile', filePath: buildModules[name] };
  const moduleName = platform === 'web' && name === FLASH_LIST ? `${FLASH_LIST}/src` : name;
  // In browsers, animated lists with sections would add 2 KB to the app's size, and no screen has any.
  if (platform === 'web' && name.endsWith('/AnimatedSectionList')) return { type: 'empty' };
  const resolved = context.resolveRequest(context, moduleName, platform);
  // If the build includes an SDK, `sdk.ts` in the SDK's folder replaces `index.ts` (see sdks/index.ts).
  const [, folder, sdkName] = /^(.+platform.(\w+).)index\.ts$/.exec(resolved.filePath) ?? [];
  return isSdkIncluded(sdkName, platform) ? { ...resolved, filePath: `${folder}sdk.ts` } : resolved;
};

/** Most taps lead to these screens. The app loads them while it's idle, so their modules should run then, too. */
const isPreloadedScreen = (file) => /features.(catalogue|product|search).screens/.test(file);

// All other modules run when they are first used, not when they are imported. So a module that must listen from the
// start has to be called from the root component. Metro expects an object with the name of each excluded file, and only
// checks whether a name is in it. The proxy answers this by the function above.
const inlineRequires = { blockList: new Proxy({}, { has: (_names, file) => isPreloadedScreen(file) }) };
config.transformer.getTransformOptions = async () => ({ transform: { inlineRequires } });

// By default, the scripts keep the quotes of the source code. Choosing those that need no escaping saves 1 KB.
config.transformer.minifierConfig.output.quote_style = 0;

module.exports = config;

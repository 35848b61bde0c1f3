/** Keeps the native code of outside SDKs out of builds that don't use them (see sdks/index.ts). */
const { SDKS, isSdkIncluded } = require('tsx/cjs/api').require('./sdks/index.ts', __filename);

/** Returns `null` for each platform on which React Native must not link the SDK's packages. */
const getLinkedPlatforms = (sdkName) =>
  Object.fromEntries(
    ['android', 'ios'].map((platform) => [platform, isSdkIncluded(sdkName, platform) ? undefined : null]),
  );

module.exports = {
  dependencies: Object.fromEntries(
    Object.entries(SDKS).flatMap(([sdkName, { packages }]) =>
      packages.map((packageName) => [packageName, { platforms: getLinkedPlatforms(sdkName) }]),
    ),
  ),
};

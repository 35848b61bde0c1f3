/** Keeps the native code of outside SDKs out of builds that don't use them (see sdks/index.ts). */
const { SDKS, isLinked } = require('tsx/cjs/api').require('./sdks/index.ts', __filename);

/** React Native links a package unless its platform is `null`. */
const getLinkedPlatforms = (port) =>
  Object.fromEntries(
    ['android', 'ios'].map((platform) => [platform, isLinked(port, platform) ? undefined : null]),
  );

module.exports = {
  dependencies: Object.fromEntries(
    Object.entries(SDKS).flatMap(([port, { packages }]) =>
      packages.map((name) => [name, { platforms: getLinkedPlatforms(port) }]),
    ),
  ),
};

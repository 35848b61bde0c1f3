/** The React Native test environment with Node's own web interfaces; the preset's stand-ins can't reach the sandbox. */
const ReactNativeEnvironment = require('@react-native/jest-preset/jest/react-native-env.js');

const web = {
  fetch,
  Request,
  Response,
  Headers,
  FormData,
  Blob,
  URL,
  URLSearchParams,
  ReadableStream,
  AbortController,
  AbortSignal,
  TextEncoder,
  TextDecoder,
  crypto,
};

module.exports = class extends ReactNativeEnvironment {
  async setup() {
    await super.setup();
    this.global.nodeWeb = web;
  }
};

/** The React Native test environment with Node's own web interfaces; the preset's stand-ins can't reach the sandbox. */
const ReactNativeEnvironment = require('@react-native/jest-preset/jest/react-native-env.js');

// A worker's memory goes back in one piece: freed bit by bit, it takes longer than Jest waits for the worker's end.
if (process.send) process.once('exit', () => process.kill(process.pid, 'SIGKILL'));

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
  timers = new Set();

  async setup() {
    await super.setup();
    this.global.nodeWeb = web;
    for (const name of ['setTimeout', 'setInterval']) {
      const start = this.global[name];
      this.global[name] = Object.assign((...args) => {
        const timer = start(...args);
        this.timers.add(timer);
        return timer;
      }, start);
    }
  }

  /** What a test left waiting would keep its process from ending. */
  async teardown() {
    for (const timer of this.timers) clearTimeout(timer);
    await super.teardown();
  }
};

export default {
  name: 'x',
  slug: 'x',
  version: '1.0.0',
  web: { output: 'single', bundler: 'metro' },
  experiments: { reactCompiler: true },
};

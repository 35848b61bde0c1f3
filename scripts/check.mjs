/** `npm run check`: types, lint and formatting, and import directions, side by side. */
import { fileURLToPath } from 'node:url';
import { bin, install, run } from './project.mjs';

const CHECKS = {
  Types: [bin('tsc'), ['--noEmit']],
  'Lint and formatting': [bin('biome'), ['check', '--error-on-warnings', '.']],
  'Import directions': ['scripts/imports.mjs'],
};

/** Shows what each check has to say and resolves with how many passed and failed. */
export async function check() {
  const results = await Promise.all(
    Object.entries(CHECKS).map(async ([name, [script, args]]) => {
      const { code, output } = await run(script, args);
      console.log(code === 0 ? `✓ ${name}` : `✗ ${name}\n${output}`);
      return code === 0;
    }),
  );
  const passed = results.filter(Boolean).length;
  return { passed, failed: results.length - passed };
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  install();
  const { failed } = await check();
  process.exit(failed ? 1 : 0);
}

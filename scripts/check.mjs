/** `npm run check`: types, lint and formatting, and import directions, all at the same time. */
import { fileURLToPath } from 'node:url';
import { getToolScript, installPackages, runScript } from './project.mjs';

const CHECKS = {
  Types: [getToolScript('tsc'), ['--noEmit']],
  'Lint and formatting': [getToolScript('biome'), ['check', '--error-on-warnings', '.']],
  'Import directions': ['scripts/imports.mjs'],
};

/** Runs all checks, prints what they found, and resolves with how many passed and failed. */
export async function runChecks() {
  const results = await Promise.all(
    Object.entries(CHECKS).map(async ([name, [script, args]]) => {
      const { code, output } = await runScript(script, args);
      console.log(code === 0 ? `✓ ${name}` : `✗ ${name}\n${output}`);
      return code === 0;
    }),
  );
  const passed = results.filter(Boolean).length;
  return { passed, failed: results.length - passed };
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  installPackages();
  const { failed } = await runChecks();
  process.exit(failed ? 1 : 0);
}

/** Checks who imports whom: the layers of ARCHITECTURE.md, and that neither a module nor a feature's folder needs itself. Type imports are free. */
import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { root } from './project.mjs';

const src = path.join(root, 'src');

/** Lowest first. A module imports from its own layer and from those before it. */
const LAYERS = [
  ['configuration', /^config\//],
  ['platform', /^platform\//],
  ['services', /^services\//],
  ['ui', /^ui\//],
  ['feature state', /^features\/[^/]+\/state\//],
  ['feature api', /^features\/[^/]+\/api\//],
  ['feature effects', /^features\/[^/]+\/effects\//],
  ['feature screens', /^features\/[^/]+\/screens\//],
  ['feature list', /^features\/[^/]+\/(feature|watchers)\.ts$/],
  ['shell', /^(shell\/|index\.ts)/],
];
const layerOf = (file) => LAYERS.findIndex(([, pattern]) => pattern.test(file));

/** Files that only some may import, and why. */
const RESERVED = [
  {
    files: /^features\/[^/]+\/feature\.ts$/,
    readers: /^shell\/store\//,
    reason: 'which only the store reads',
  },
  {
    files: /^(shell\/store|features\/[^/]+)\/(watchers\.ts|effects\/)/,
    readers: /^(shell\/store|features\/[^/]+)\/(watchers\.ts|effects\/)/,
    reason: 'whose code comes after the first screen: dispatch an action that its watcher waits for',
  },
];

const files = readdirSync(src, { recursive: true })
  .map((name) => name.split(path.sep).join('/'))
  .filter((name) => /\.tsx?$/.test(name) && !/\.(test|d)\.tsx?$/.test(name));
const known = new Set(files);

const STATEMENT = /^(?:import|export)\s+(?!type\b)([^'";]*?)\s*from\s+'([^']+)'|^import\s+'([^']+)'/gm;
const onlyTypes = (names) =>
  /^\{[^}]*\}$/.test(names) &&
  names
    .slice(1, -1)
    .split(',')
    .every((name) => !name.trim() || name.trim().startsWith('type '));

function resolve(from, target) {
  const place = target.startsWith('@/')
    ? target.slice(2)
    : target.startsWith('.') && path.posix.join(path.posix.dirname(from), target);
  if (!place) return undefined;
  return [place, `${place}.ts`, `${place}.tsx`, `${place}/index.ts`, `${place}/index.tsx`].find((file) =>
    known.has(file),
  );
}

const imports = new Map(
  files.map((file) => {
    const text = readFileSync(path.join(src, file), 'utf8');
    const targets = [...text.matchAll(STATEMENT)]
      .filter(([, names]) => !names || !onlyTypes(names))
      .map(([, , from, bare]) => resolve(file, from ?? bare))
      .filter(Boolean);
    return [file, targets];
  }),
);

const problems = [];
for (const [file, targets] of imports) {
  const layer = layerOf(file);
  if (layer < 0) problems.push(`src/${file} stands in no layer`);
  for (const target of targets) {
    if (layerOf(target) > layer) {
      problems.push(
        `src/${file} (${LAYERS[layer]?.[0]}) imports src/${target} (${LAYERS[layerOf(target)]?.[0]})`,
      );
    }
    for (const { files: reserved, readers, reason } of RESERVED) {
      if (reserved.test(target) && !readers.test(file)) {
        problems.push(`src/${file} imports src/${target}, ${reason}`);
      }
    }
  }
}

/** Reports whatever needs itself by way of others. */
function findCircles(graph) {
  const done = new Set();
  function follow(place, trail) {
    if (trail.includes(place)) {
      problems.push(`a circle: ${[...trail.slice(trail.indexOf(place)), place].join(' → ')}`);
      return;
    }
    if (done.has(place)) return;
    for (const target of graph.get(place) ?? []) follow(target, [...trail, place]);
    done.add(place);
  }
  for (const place of graph.keys()) follow(place, []);
}
findCircles(imports);

/** `features/basket/effects`, whatever stands below it. */
const folderOf = (file) => /^features\/[^/]+\/[^/.]+(?=\/)/.exec(file)?.[0];
const folders = new Map();
for (const [file, targets] of imports) {
  const folder = folderOf(file);
  if (!folder) continue;
  const needed = folders.get(folder) ?? new Set();
  for (const target of targets) {
    const other = folderOf(target);
    if (other && other !== folder) needed.add(other);
  }
  folders.set(folder, needed);
}
findCircles(folders);

for (const problem of problems) console.error(problem);
process.exit(problems.length ? 1 : 0);

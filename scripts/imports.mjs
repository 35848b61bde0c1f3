/**
 * Checks that the imports follow the layers in ARCHITECTURE.md, without cycles between modules or between the folders of
 * features. Also checks that no two file names differ only in upper and lower case, that every watcher is started, and
 * that the names in sharedNames.txt are still exported. Type imports aren't checked.
 */
import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { root } from './project.mjs';

/** Names and paths of the layers, from lowest to highest. A module may import from its own layer and from lower ones. */
const LAYERS = [
  ['configuration', /^src\/config\//],
  ['platform', /^src\/platform\//],
  ['services', /^src\/services\//],
  ['ui', /^src\/ui\//],
  ['feature state', /^src\/features\/[^/]+\/state\//],
  ['feature api', /^src\/features\/[^/]+\/api\//],
  ['feature effects', /^src\/features\/[^/]+\/effects\//],
  ['feature screens', /^src\/features\/[^/]+\/screens\//],
  ['feature list', /^src\/features\/[^/]+\/(feature|watchers)\.ts$/],
  ['shell', /^src\/(shell\/|index\.ts)/],
  ['sandbox', /^sandbox\//],
];
const findLayerIndex = (file) => LAYERS.findIndex(([, pathPattern]) => pathPattern.test(file));
const getLayerName = (file) => LAYERS[findLayerIndex(file)]?.[0];

/** Files that only certain other files may import, and the reason. */
const RESTRICTED_IMPORTS = [
  {
    files: /^src\/features\/[^/]+\/feature\.ts$/,
    importers: /^src\/shell\/store\//,
    reason: 'which only the store may import',
  },
  {
    files: /^src\/(shell\/store|features\/[^/]+)\/(watchers\.ts|effects\/)/,
    importers: /^src\/(shell\/store|features\/[^/]+)\/(watchers\.ts|effects\/)/,
    reason: 'which loads after the first screen. Dispatch an action that its watcher waits for instead',
  },
];

const files = ['src', 'sandbox']
  .flatMap((folder) =>
    readdirSync(path.join(root, folder), { recursive: true }).map((name) => path.join(folder, name)),
  )
  .map((name) => name.split(path.sep).join('/'))
  .filter((name) => /\.tsx?$/.test(name) && !/\.(test|d)\.tsx?$/.test(name));
const fileSet = new Set(files);

/** Matches `import … from 'path'`, `export … from 'path'` and `import 'path'`, but not `import type`. */
const IMPORT_OR_EXPORT =
  /^(?:import|export)\s+(?!type\b)(?<importClause>[^'";]*?)\s*from\s+'(?<from>[^']+)'|^import\s+'(?<path>[^']+)'/gm;
/** Returns whether an import such as `{ type Cart, type Price }` contains only types. */
const importsOnlyTypes = (importClause) =>
  /^\{[^}]*\}$/.test(importClause) &&
  importClause
    .slice(1, -1)
    .split(',')
    .every((name) => !name.trim() || name.trim().startsWith('type '));

/** Returns the project's file that an import refers to, or undefined for a package. */
function resolveImport(importingFile, importPath) {
  const isRelative = importPath.startsWith('.');
  if (!isRelative && !importPath.startsWith('@/')) return undefined;
  const base = isRelative
    ? path.posix.join(path.posix.dirname(importingFile), importPath)
    : importPath.replace('@/', 'src/');
  return [base, `${base}.ts`, `${base}.tsx`, `${base}/index.ts`, `${base}/index.tsx`].find((file) =>
    fileSet.has(file),
  );
}

const fileContents = new Map(files.map((file) => [file, readFileSync(path.join(root, file), 'utf8')]));
/** The files that each file imports. */
const importsByFile = new Map();
/** All imported names, each as `file name`. The name `*` means that everything in the file is imported. */
const importedNames = new Set();
for (const [file, content] of fileContents) {
  const importedFiles = [];
  for (const { groups } of content.matchAll(IMPORT_OR_EXPORT)) {
    const { importClause = '', from, path: importPath = from } = groups;
    const importedFile = resolveImport(file, importPath);
    if (!importedFile || importsOnlyTypes(importClause)) continue;
    importedFiles.push(importedFile);
    for (const name of importClause.match(/\w+|\*/g) ?? []) importedNames.add(`${importedFile} ${name}`);
  }
  importsByFile.set(file, importedFiles);
}

const problems = [];
for (const [file, importedFiles] of importsByFile) {
  const layerIndex = findLayerIndex(file);
  if (layerIndex < 0) problems.push(`${file} belongs to no layer`);
  for (const importedFile of importedFiles) {
    if (findLayerIndex(importedFile) > layerIndex) {
      problems.push(
        `${file} (${getLayerName(file)}) imports ${importedFile} (${getLayerName(importedFile)})`,
      );
    }
    for (const { files: restrictedFiles, importers, reason } of RESTRICTED_IMPORTS) {
      if (restrictedFiles.test(importedFile) && !importers.test(file)) {
        problems.push(`${file} imports ${importedFile}, ${reason}`);
      }
    }
  }
}

// macOS and Windows ignore upper and lower case in file names.
const filesByLowerCaseName = new Map();
for (const file of files) {
  const lowerCaseName = file.replace(/\.tsx?$/, '').toLowerCase();
  const otherFile = filesByLowerCaseName.get(lowerCaseName);
  if (otherFile) problems.push(`${file} clashes with ${otherFile}: macOS and Windows see one file`);
  filesByLowerCaseName.set(lowerCaseName, file);
}

/** Reports import cycles. The map contains the imports of each file or folder. */
function reportCycles(imports) {
  const checked = new Set();
  /** Follows all imports of a file or folder. `importChain` lists the files or folders that have led to it. */
  function followImports(name, importChain) {
    if (importChain.includes(name)) {
      const cycle = [...importChain.slice(importChain.indexOf(name)), name];
      problems.push(`Import cycle: ${cycle.join(' → ')}`);
      return;
    }
    if (checked.has(name)) return;
    for (const importedName of imports.get(name) ?? []) followImports(importedName, [...importChain, name]);
    checked.add(name);
  }
  for (const name of imports.keys()) followImports(name, []);
}
reportCycles(importsByFile);

/** Returns the folder of a feature that contains the file, such as `src/features/basket/effects`. */
const getFeatureFolder = (file) => /^src\/features\/[^/]+\/[^/.]+(?=\/)/.exec(file)?.[0];
const importsByFolder = new Map();
for (const [file, importedFiles] of importsByFile) {
  const folder = getFeatureFolder(file);
  if (!folder) continue;
  const importedFolders = importsByFolder.get(folder) ?? new Set();
  for (const importedFile of importedFiles) {
    const importedFolder = getFeatureFolder(importedFile);
    if (importedFolder && importedFolder !== folder) importedFolders.add(importedFolder);
  }
  importsByFolder.set(folder, importedFolders);
}
reportCycles(importsByFolder);

/** Matches `export const watchCart`, `export function* watchCart`, and `export const cartWatcher = watch(…)`. */
const WATCHER = /^export (?:const|function\*) (watch\w*|\w+(?= = watch))/gm;
for (const [file, content] of fileContents) {
  const mayContainWatchers = /^src\/features\/[^/]+\/(effects\/|watchers\.ts)/.test(file);
  const isImportedCompletely = importedNames.has(`${file} *`);
  if (!mayContainWatchers || isImportedCompletely) continue;
  for (const [, name] of content.matchAll(WATCHER)) {
    if (!importedNames.has(`${file} ${name}`))
      problems.push(`${file} exports ${name}, a watcher that is never started`);
  }
}

/** Matches `export function name`, and lists such as `export { name as otherName }` and `export const { key: name }`. */
const EXPORT = /^export (?:async )?(?:(?:[a-z]+ )?\{(?<list>[^}]*)|[a-z]+\*? (?<name>\w+))/gm;
const exportedNames = new Set();
for (const [file, content] of fileContents) {
  if (!file.startsWith('src/')) continue;
  for (const { groups } of content.matchAll(EXPORT)) {
    const namesInList = groups.list?.match(/\w+(?=\s*(,|$))/g) ?? [];
    for (const name of [groups.name, ...namesInList]) exportedNames.add(name);
  }
}
const sharedNames = readFileSync(path.join(root, 'scripts/sharedNames.txt'), 'utf8').trim().split('\n');
for (const name of sharedNames) {
  if (!exportedNames.has(name))
    problems.push(`${name} is shared with the web shop. Export the new name under this one too.`);
}

for (const problem of problems) console.error(problem);
process.exit(problems.length ? 1 : 0);

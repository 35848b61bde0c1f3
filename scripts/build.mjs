/** `npm run build`: every shop as browser version, Android and iOS bundle, and native projects, side by side. */
import { copyFileSync, existsSync, mkdirSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import path from 'node:path';
import { bin, buildForBrowser, buildForPhones, CONCEPTS, install, quietly, root, run } from './project.mjs';

install();

const results = [];
async function step(name, work) {
  const start = Date.now();
  const problem = await work();
  results.push(!problem);
  console.log(
    `${problem ? '✗' : '✓'} ${name}, ${Math.round((Date.now() - start) / 1000)} s${problem ? `\n${problem}` : ''}`,
  );
}

/** What a store or another app relies on, and the file of the native project that says it. */
const facts = (concept) => {
  const name = concept[0].toUpperCase() + concept.slice(1);
  const manifest = 'android/app/src/main/AndroidManifest.xml';
  const info = `ios/${name}/Info.plist`;
  const project = `ios/${name}.xcodeproj/project.pbxproj`;
  return [
    ['android/app/src/main/res/values/strings.xml', `<string name="app_name">${name}</string>`],
    ['android/app/build.gradle', `applicationId 'com.kelvara.${concept}'`],
    [manifest, `android:scheme="kv${concept}in"`],
    [manifest, 'MemberAppIcon'],
    [info, `<string>${name}</string>`],
    [info, `<string>kv${concept}in</string>`],
    [info, 'NSCameraUsageDescription'],
    [project, `com.kelvara.${concept}`],
    [project, 'MemberAppIcon'],
  ];
};

/** `expo prebuild` writes into the project's own folder, so each shop gets one that leads to the same sources. */
async function nativeProjects(concept) {
  const folder = path.join(root, '.build/native', concept);
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  for (const name of ['src', 'assets', 'settings', 'node_modules', 'metro.config.js', 'tsconfig.json']) {
    symlinkSync(path.join(root, name), path.join(folder, name));
  }
  for (const name of ['package.json', 'app.config.ts'])
    copyFileSync(path.join(root, name), path.join(folder, name));

  const { code, output } = await run(bin('expo'), ['prebuild', '--no-install', folder], {
    env: { ...quietly, BUILD_CONCEPT: concept },
  });
  if (code !== 0) return output;
  return facts(concept)
    .filter(([file, text]) => {
      const full = path.join(folder, file);
      return !existsSync(full) || !readFileSync(full, 'utf8').includes(text);
    })
    .map(([file, text]) => `${file} lacks ${text}`)
    .join('\n');
}

// Two bundlers at a time keep a usual machine busy; native projects need little beside them.
const lanes = [CONCEPTS.slice(0, 2), CONCEPTS.slice(2)];
await Promise.all([
  ...lanes.map(async (concepts) => {
    for (const concept of concepts) {
      await step(`${concept}: browser version`, () => buildForBrowser(concept).then(() => ''));
      await step(`${concept}: Android and iOS bundles`, () => buildForPhones(concept).then(() => ''));
    }
  }),
  ...CONCEPTS.map((concept) => step(`${concept}: native projects`, () => nativeProjects(concept))),
]);

const passed = results.filter(Boolean).length;
console.log(`${passed} passed, ${results.length - passed} failed`);
process.exit(passed === results.length ? 0 : 1);

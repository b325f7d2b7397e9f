// npm test     installs what is missing, then checks everything; ends with the failed tests, and a line that counts all
//              Several people can run it in one checkout.
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import { failedChecks, pass, quickChecks } from './checks.mjs';
import { failedTests } from './failed-tests.mjs';
import { buildApp, installChromium, installNginx, installPackages, run } from './steps.mjs';

await installPackages();

const results = `test-results/${process.pid}`;
const quiet = { quiet: true };
mkdirSync(results, { recursive: true });
let app, chromium;

/** `part`, such as '1/2': only that share of the tests. */
const playwright = (project, { env, part = '1/1', ...options }) => {
  const name = `${project}-${part[0]}`;
  const args = [`--project=${project}`, `--shard=${part}`, '--output', `${results}/${name}`, '--reporter=list,json'];
  return run('playwright', ['test', ...args], {
    ...options,
    env: { ...env, PLAYWRIGHT_JSON_OUTPUT_FILE: `${results}/${name}.json` },
  });
};

/** In two parts, each with new browsers: in those that had run 80 tests, some pages stood still for half a minute. */
async function browserTests() {
  const env = { ...chromium, APP_FOLDER: app };
  const errors = [];
  for (const part of ['1/2', '2/2']) await playwright('browser', { env, part }).catch(({ message }) => errors.push(message));
  if (errors.length) throw new Error(errors.join('\n'));
}

// The browser tests wait for their build and browser, and for the unit tests, which take all cores. The other checks go on beside them.
await Promise.all([
  pass({
    ...quickChecks,
    'Tests of the sample backend': () => playwright('backend', quiet),
  }),
  pass({
    'Unit tests': () =>
      run('ng', ['test', '--no-watch', '--reporters=default', '--reporters=json', '--output-file', `${results}/unit.json`], quiet),
    'Production build': async () => (app = await buildApp('production', quiet)),
    'Chromium and nginx': async () => {
      chromium = await installChromium(quiet);
      await installNginx(quiet);
    },
  }).then(() => app && chromium && pass({ 'Browser tests': browserTests })),
]);

const unit = read('unit');
let [passed, failed] = [unit.numPassedTests ?? 0, unit.numFailedTests ?? 0];
const failures = failedTests(unit);
for (const name of ['backend-1', 'browser-1', 'browser-2']) {
  const report = read(name);
  passed += report.stats?.expected ?? 0;
  failed += report.stats?.unexpected ?? 0;
  failures.push(...failedTests(report));
}
if (failures.length) console.log(failures.join('\n'));
if (failedChecks.length) console.log(`Failed: ${failedChecks.join(', ')}`);
console.log(`${passed} passed, ${failed} failed`);
if (!failedChecks.length) rmSync(results, { recursive: true });
else process.exitCode = 1;

/** The report of a run, which is empty if it never came to one. */
function read(name) {
  const file = `${results}/${name}.json`;
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {};
}

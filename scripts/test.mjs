// npm test     installs what is missing, then checks everything; its last line counts the tests
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import { buildApp, installChromium, installPackages, run } from './steps.mjs';

await installPackages();
const chromium = await installChromium();

const results = `test-results/${process.pid}`;
const unitReport = `${results}/unit.json`;
const browserReport = `${results}/browser.json`;
mkdirSync(results, { recursive: true });
let app;

const isSound =
  (await pass({
    Lint: () => run('npx', ['eslint', '.'], { quiet: true }),
    Format: () => run('npx', ['prettier', '--check', '.'], { quiet: true }),
    Imports: () => run('npx', ['tsx', 'scripts/check-imports.ts'], { quiet: true }),
    'Types of sample backend and browser tests': () => run('npx', ['tsc', '-p', 'tsconfig.node.json'], { quiet: true }),
    Texts: () => run('node', ['scripts/check-texts.mjs'], { quiet: true }),
    'Production build': async () => (app = await buildApp('production', { quiet: true })),
    'Unit tests': () =>
      run('npx', ['ng', 'test', '--no-watch', '--reporters=default', '--reporters=json', '--output-file', unitReport], { quiet: true }),
  })) &&
  (await pass({
    'Browser tests': () =>
      run('npx', ['playwright', 'test', '--output', `${results}/browser`, '--reporter=list,json'], {
        env: { ...chromium, APP_FOLDER: app, PLAYWRIGHT_JSON_OUTPUT_FILE: browserReport },
      }),
  }));

const unit = read(unitReport);
const browser = read(browserReport)?.stats;
const passed = (unit?.numPassedTests ?? 0) + (browser ? browser.expected + browser.flaky : 0);
const failed = (unit?.numFailedTests ?? 0) + (browser?.unexpected ?? 0);
console.log(`${passed} passed, ${failed} failed`);
if (isSound) rmSync(results, { recursive: true });
else process.exitCode = 1;

/** Runs checks side by side, and answers whether all passed. */
async function pass(checks) {
  const outcomes = Object.entries(checks).map(async ([name, check]) => {
    const start = Date.now();
    const error = await check().then(
      () => undefined,
      (reason) => reason,
    );
    console.log(`${error ? `${error.message}\n✘` : '✔'} ${name} (${Math.round((Date.now() - start) / 1000)} s)`);
    return !error;
  });
  return (await Promise.all(outcomes)).every(Boolean);
}

function read(report) {
  return existsSync(report) ? JSON.parse(readFileSync(report, 'utf8')) : undefined;
}

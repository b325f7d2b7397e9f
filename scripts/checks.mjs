// The checks of `npm test` and `npm run lint`.
import { run } from './steps.mjs';

const quiet = { quiet: true };

/** Those that take a minute. */
export const quickChecks = {
  Lint: () => run('eslint', ['.'], quiet),
  Format: () => run('prettier', ['--check', '.', '--cache', '--cache-location=.angular/prettier'], quiet),
  Imports: () => run('tsx', ['scripts/check-imports.ts'], quiet),
  'Types of sample backend and browser tests': () => run('tsc', ['-p', 'tsconfig.node.json'], quiet),
  'Types and texts of the app': () => run('node', ['scripts/check-texts.mjs'], quiet),
};

/** The names of those that have failed. */
export const failedChecks = [];

/** Runs checks in parallel. */
export async function pass(checks) {
  const outcomes = Object.entries(checks).map(async ([name, check]) => {
    const start = Date.now();
    const error = await check().then(
      () => undefined,
      (reason) => reason,
    );
    console.log(`${error ? `${error.message}\n✘` : '✔'} ${name} (${Math.round((Date.now() - start) / 1000)} s)`);
    if (error) failedChecks.push(name);
  });
  await Promise.all(outcomes);
}

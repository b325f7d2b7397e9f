// npm run test:here -- src/core/ids [--watch]     compiles and tests one folder only, in seconds
import { spawn } from 'node:child_process';
import { mkdirSync, writeFileSync } from 'node:fs';
import { relative, resolve } from 'node:path';
import './steps.mjs'; // finds ng

const [folder, ...rest] = process.argv.slice(2);
if (!folder) throw new Error('Name a folder, as in: npm run test:here -- src/core/ids');

if (rest.some((it) => it !== '--watch')) throw new Error('Name one folder, and nothing but --watch after it.');

/**
 * Each run of characters other than letters, digits and underscores becomes one hyphen, so
 * src/core/ids gets its config in .angular/test/src-core-ids.
 */
const dir = `.angular/test/${folder.replace(/\W+/g, '-')}`;
/**
 * Paths in a tsconfig count from the folder it lies in, so they need the way back up, here
 * '../../..'.
 */
const up = relative(dir, '.');
mkdirSync(dir, { recursive: true });
writeFileSync(
  `${dir}/tsconfig.json`,
  JSON.stringify({
    extends: `${up}/tsconfig.spec.json`,
    include: [
      `${up}/src/**/*.d.ts`,
      `${up}/src/setup.testing.ts`,
      `${up}/src/core/log/console-log-store.ts`,
      `${up}/${relative('.', resolve(folder))}/**/*.ts`,
    ],
  }),
);
const watch = rest.includes('--watch') ? '--watch' : '--no-watch';
// A VITEST_MAX_WORKERS of the caller wins over the 1, because process.env is spread last. If a
// signal ends the run, its code is null, and it counts as failed.
spawn('ng', ['test', watch, '--ts-config', `${dir}/tsconfig.json`, '--include', folder], {
  stdio: 'inherit',
  env: { VITEST_MAX_WORKERS: '1', ...process.env },
}).on('exit', (code) => process.exit(code ?? 1));

// Puts a build where a web server has its files.
import { copyFileSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, statSync, utimesSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { pagesOf } from './pages';
import type { Settings } from './settings';

/** The names of files that never change. */
const hashed = /-[A-Z0-9]{8}\.\w+(\.br)?$/;

/**
 * The folder can be served meanwhile: each file is replaced in one step, and the page comes last. Scripts and texts of the release before stay,
 * because people still have it open.
 */
export function release(build: string, folder: string, settings: Settings): void {
  const time = new Date();
  const put = (name: string, write: (path: string) => void) => {
    const path = join(folder, name);
    mkdirSync(dirname(path), { recursive: true });
    write(`${path}.new`);
    utimesSync(`${path}.new`, time, time);
    renameSync(`${path}.new`, path);
  };
  const { 'index.html': page = '', ...phonePages } = pagesOf(readFileSync(join(build, 'index.html'), 'utf8'), settings);
  const files = filesIn(build).filter((name) => name !== 'index.html');
  for (const name of files) put(name, (path) => copyFileSync(join(build, name), path));
  for (const [name, text] of Object.entries(phonePages)) put(name, (path) => writeFileSync(path, text));
  put('index.html', (path) => writeFileSync(path, page));

  const current = new Set([...files, ...Object.keys(phonePages), 'index.html']);
  const others = filesIn(folder).filter((name) => !current.has(name));
  const timeOf = (name: string) => statSync(join(folder, name)).mtimeMs;
  const timeBefore = Math.max(...others.filter((name) => hashed.test(name)).map(timeOf));
  for (const name of others) if (!hashed.test(name) || timeOf(name) < timeBefore) rmSync(join(folder, name));
}

function filesIn(folder: string): readonly string[] {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((name) => statSync(join(folder, name)).isFile());
}

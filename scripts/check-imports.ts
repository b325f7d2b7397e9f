// Fails when a file of src/ imports what it must not, when files import each other in a circle, and for code that nobody uses.
import { readdirSync, readFileSync } from 'node:fs';
import { sep } from 'node:path';
import { importFaults, type Sources } from './imports';
import { unusedFaults } from './unused';

const read = (folder: string, ending: string): Sources => {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith(ending));
  return new Map(files.map((file) => [file.replaceAll(sep, '/'), readFileSync(`${folder}/${file}`, 'utf8')]));
};

const sources = read('src', '.ts');
const others = new Map([...read('src', '.html'), ...read('sample-backend', '.ts'), ...read('scripts', '.mjs'), ...read('scripts', '.ts')]);
const faults = [...importFaults(sources), ...unusedFaults(sources, others)];
faults.forEach((fault) => console.error(fault));
process.exitCode = faults.length ? 1 : 0;

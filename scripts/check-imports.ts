// Fails when a file imports what it must not, when files import each other in a circle, and for code that nobody uses.
import { readdirSync, readFileSync } from 'node:fs';
import { resolve, sep } from 'node:path';
import { importFaults, type Sources } from './imports';
import { unusedFaults } from './unused';

const read = (folder: string): Sources => {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.ts'));
  return new Map(files.map((file) => [file.replaceAll(sep, '/'), readFileSync(`${folder}/${file}`, 'utf8')]));
};

const [sources, sampleBackend] = [read('src'), read('sample-backend')];
const application = [...sources.keys()].filter((file) => !/\.(test|testing|bench)\.ts$/.test(file)).map((file) => resolve('src', file));
const faults = [
  ...importFaults(sources, 'src'),
  ...importFaults(sampleBackend, 'sample-backend'),
  ...unusedFaults(application, sampleBackend),
];
faults.forEach((fault) => console.error(fault));
process.exitCode = faults.length ? 1 : 0;

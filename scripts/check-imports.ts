// Fails when a file imports what it must not, when files import each other in a circle, for code that nobody uses, and for links to nothing.
import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { join, resolve, sep } from 'node:path';
import { importFaults, type Sources } from './imports';
import { unusedFaults } from './unused';

const read = (folder: string): Sources => {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.ts'));
  return new Map(files.map((file) => [file.replaceAll(sep, '/'), readFileSync(`${folder}/${file}`, 'utf8')]));
};

const [sources, sampleBackend] = [read('src'), read('sample-backend')];
const application = [...sources.keys()].filter((file) => !/\.(test|testing|bench)\.ts$/.test(file)).map((file) => resolve('src', file));

/** A link of a document leads to a file or folder. What it names as code, as in [`Screen`](screen.ts), stands in that file. */
const deadLinks = ['README.md', 'docs/architecture.md', 'sample-backend/README.md', 'src/locales/README.md'].flatMap((document) => {
  const links = readFileSync(document, 'utf8').matchAll(/\[(?:`([\w-]+))?[^\]]*\]\((?!https?:|#)([^)#]+)/g);
  return Array.from(links, ([, name = '', link = '']) => ({ name, link, path: join(document, '..', link) }))
    .filter(({ name, path }) => !existsSync(path) || (statSync(path).isFile() && !readFileSync(path, 'utf8').includes(name)))
    .map(({ name, link }) => `${document}: there is no '${name || link}'${name && ` in ${link}`}.`);
});

const faults = [
  ...importFaults(sources, 'src'),
  ...importFaults(sampleBackend, 'sample-backend'),
  ...unusedFaults(application, sampleBackend),
  ...deadLinks,
];
faults.forEach((fault) => console.error(fault));
process.exitCode = faults.length ? 1 : 0;

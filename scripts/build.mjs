// npm run build     builds the app into dist, with a page for browsers and one for each phone shell
//                   MIVORA_BACKEND_SERVER=https://… sets data-mivora-backend-server of src/index.html, and so for every setting
import { readFileSync, writeFileSync } from 'node:fs';
import { buildDist, installPackages } from './steps.mjs';

await installPackages();
await buildDist();

const { tsImport } = await import('tsx/esm/api');
const { pagesOf, settingsOf } = await tsImport('./pages.ts', import.meta.url);
const settings = settingsOf(process.env);
for (const [name, page] of Object.entries(pagesOf(readFileSync('dist/index.html', 'utf8'), settings))) {
  writeFileSync(`dist/${name}`, page);
  console.log(`dist/${name} is ready.`);
}
if (!settings['backend-server']) console.warn('The pages of the phone shells have no backend: set MIVORA_BACKEND_SERVER.');

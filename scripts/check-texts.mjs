// Fails when a catalogue in src/locales does not fit the English texts of the source. Prints each missing text as a line to translate.
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { run } from './steps.mjs';

const dir = mkdtempSync(join(tmpdir(), 'mivora-texts-'));
process.on('exit', () => rmSync(dir, { recursive: true }));

// Compiles all of src. `ng extract-i18n` would find only the texts that the application already reaches.
await run('ngc', ['--project', 'tsconfig.app.json', '--outDir', dir]);
await run('localize-extract', ['-r', dir, '-s', '**/*.js', '-o', 'texts.json', '-f', 'json', '--duplicateMessageHandling', 'error']);
const english = readJson(join(dir, 'texts.json')).translations;

const faults = Object.keys(english)
  .filter((id) => /^\d+$/.test(id))
  .map((id) => `"${english[id]}" has no message id. (A plural cannot stand inside another text: put the whole text into each case.)`);

for (const file of readdirSync('src/locales').filter((name) => name.endsWith('.json'))) {
  const texts = readJson(join('src/locales', file));
  for (const id of Object.keys(texts)) {
    if (!(id in english)) faults.push(`${file}: "${id}" is not in the source.`);
    else if (placeholders(texts[id]) !== placeholders(english[id]))
      faults.push(`${file}: "${id}" needs the placeholders of "${english[id]}".`);
  }
  const missing = Object.keys(english).filter((id) => !texts[id]?.trim());
  if (missing.length)
    faults.push(`${file} lacks these texts:`, ...missing.sort().map((id) => `  "${id}": ${JSON.stringify(english[id])},`));
}
faults.forEach((fault) => console.error(fault));
process.exitCode = faults.length ? 1 : 0;

/** `{$NAME}` in a text; `{NAME}` and `{VAR_PLURAL, plural, …}` in a plural. */
function placeholders(text) {
  return [...new Set(text.match(/\{\$\w+|\{[A-Z][A-Z\d_]+(?=[,}])/g))].sort().join();
}

function readJson(path) {
  return JSON.parse(readFileSync(path, 'utf8'));
}

// The end of a production build. Writes a .br file beside each text file, for servers that send such files: they are a tenth smaller than
// what a server compresses while it answers.
import { readdirSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';

const compress = promisify(brotliCompress); // at the highest level, the default

export async function compressFiles(folder) {
  const names = readdirSync(folder, { recursive: true }).filter((name) => /\.(m?js|css|json|svg)$/.test(name));
  await Promise.all(
    names.map(async (name) => {
      const path = join(folder, name);
      await writeFile(`${path}.br`, await compress(await readFile(path)));
    }),
  );
}

/*
 * Releases small made-up builds one after another into the same folder, and checks which files of
 * the earlier ones are left there. The folder `served` carries its state from one step to the
 * next, so the order of the steps matters. The text of the pages is checked once, after the last
 * release.
 */
import { expect, test } from '@playwright/test';
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { release } from './release';

test('a release keeps what open tabs of the one before still load, and only that', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'mivora-release-'));
  const served = join(folder, 'served');
  const releaseOf = async (hash: string, old = {}) => {
    const build = join(folder, hash);
    mkdirSync(join(build, 'texts'), { recursive: true });
    const files = {
      'index.html': `<base href="/"><meta data-mivora-backend-server="" data-mivora-target=""><script src="main-${hash}.js">`,
      [`main-${hash}.js`]: hash,
      [`texts/main-${hash}.json`]: hash,
      'media-AAAAAAAA.svg': 'the same in all',
      ...old,
    };
    for (const [name, text] of Object.entries(files)) writeFileSync(join(build, name), text);
    release(build, served, { 'backend-server': 'https://api.example.com' });
    // `release` gives all files of one run the same time and deletes hashed leftovers older than
    // the newest; with equal times, it would keep two old releases.
    await wait(5); // the next one is later
  };
  const has = (hash: string) => [`main-${hash}.js`, `texts/main-${hash}.json`].map((name) => existsSync(join(served, name)));

  await releaseOf('11111111', { 'old.txt': 'gone with the next' });
  await releaseOf('22222222');
  expect([...has('11111111'), ...has('22222222'), existsSync(join(served, 'old.txt'))]).toEqual([true, true, true, true, false]);

  // The files of 22222222 are current here, not leftovers, so 11111111 is still the newest of the
  // others and stays.
  await releaseOf('22222222'); // with other settings
  expect(has('11111111')).toEqual([true, true]);

  await releaseOf('33333333');
  expect([...has('11111111'), ...has('22222222')]).toEqual([false, false, true, true]);
  expect(existsSync(join(served, 'media-AAAAAAAA.svg'))).toBe(true);
  for (const page of ['index', 'android', 'ios'])
    expect(readFileSync(join(served, `${page}.html`), 'utf8')).toMatch(/"https:\/\/api.example.com".*main-33333333/s);
  rmSync(folder, { recursive: true });
});

/*
 * Replaces the app's scripts while a browser has the app open, and checks that a chat draft and an
 * unsaved form outlive the reload that follows. The fixtures build on each other: a copy of the
 * build, a server on that copy, and `release`, which rewrites the copy in place. A page that was
 * loaded before the release still asks for script names that have gone since. The same steps run
 * once with the server's own answer to such requests and once with an HTML page instead.
 */
import { cpSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { startServer } from '../../sample-backend/server';
import { channelApi } from '../../src/core/push/channel.api';
import { test as base, expect } from '../fixtures';

/** Each test has a server of its own, with a copy of the app that `release` replaces while people have it open. */
const test = base.extend<{ readonly folder: string; readonly release: () => void }>({
  folder: async ({}, use, info) => {
    const folder = info.outputPath('app');
    cpSync(process.env['APP_FOLDER'] ?? 'dist', folder, { recursive: true });
    await use(folder);
    // Playwright tears fixtures down in reverse order, so the server that reads from this folder
    // is closed before its files go.
    rmSync(folder, { recursive: true });
  },
  baseURL: async ({ folder }, use) => {
    const server = await startServer({ app: folder, isUncompressed: true });
    await use(server.url);
    await server.close();
  },
  release: ({ folder }, use) => use(() => replaceScripts(folder)),
});

/** The same app with other names for its scripts and their texts; those of the first release are gone. */
function replaceScripts(folder: string): void {
  // An index.html that names main-AbCd1234.js gives the hash AbCd1234. RELEASE2 has eight
  // characters as well, so the new name still fits the pattern. Without a match, the destructuring
  // throws, but then the test is skipped further down.
  const [, hash = ''] = /main-(\w{8})\.js/.exec(readFileSync(`${folder}/index.html`, 'utf8'))!;
  for (const name of readdirSync(folder, { recursive: true, encoding: 'utf8' })) {
    const path = `${folder}/${name}`;
    if (name !== 'index.html' && !name.includes(hash)) continue;
    // Compressed bytes cannot be changed by replacing text, and reading them as UTF-8 would damage
    // them, so these files are deleted instead of renamed.
    if (name.endsWith('.br')) {
      rmSync(path);
      continue;
    }
    writeFileSync(path, readFileSync(path, 'utf8').replaceAll(hash, 'RELEASE2'));
    // The name index.html contains no hash, so that file gets its new text and keeps its name.
    renameSync(path, path.replace(hash, 'RELEASE2'));
  }
}

const isJoined = /main-\w{8}\.js/.test(readFileSync(`${process.env['APP_FOLDER'] ?? 'dist'}/index.html`, 'utf8'));
test.skip(!isJoined, 'The scripts of a development build have no names of their own.');

for (const answer of ['no longer has the old scripts', 'sends the page in their place'])
  test(`a release takes nothing from somebody at work, although the server ${answer}`, async ({ app, page, release }) => {
    await app.signIn('olga');
    // Sent by the last code that the app loads by itself. Were that gone, the notice would open before the press.
    const isComplete = page.waitForRequest((it) => it.url().endsWith(channelApi.subscribe.url) && it.postData()!.includes('"expo"'));
    await app.open('/#/inbox/chat/PAIR-anna-olga');
    const message = page.getByRole('textbox', { name: /^Write to/ });
    // The draft is left unsent, and the last line of the test looks for it after the reload.
    await message.fill('The hall opens at');
    await app.open('/#/org/expo/admin/general/settings');
    const name = page.getByLabel('Event name (English)');
    await expect(name).toHaveValue('Sample Expo');
    await name.fill('Goods in Town');

    await isComplete;
    release();
    if (answer === 'sends the page in their place')
      await page.route('**/*.js', async (route) => {
        const response = await route.fetch();
        // Scripts that exist pass unchanged. For the others, `fulfill` answers with status 200 by
        // default, so the page gets HTML with a good status where it expects a script.
        await route.fulfill(response.ok() ? { response } : { contentType: 'text/html', body: '<!doctype html>' });
      });
    await page.getByRole('button', { name: 'Open my contacts popup' }).click();
    const notice = page.getByRole('dialog', { name: 'A new mivora version is available' });
    await notice.getByRole('button', { name: 'Reload' }).click();
    const question = page.getByRole('dialog', { name: 'You have changed content of this form' });
    // Waiting begins before the press, or a quick reload could be over before anybody listens.
    const loaded = page.waitForEvent('load');
    await question.getByRole('button', { name: 'Save' }).click();
    await loaded;

    await expect(name).toHaveValue('Goods in Town');
    await page.getByRole('button', { name: 'Open my contacts popup' }).click();
    await expect(page.getByRole('dialog', { name: 'Contacts' })).toBeVisible();
    await app.open('/#/inbox/chat/PAIR-anna-olga');
    await expect(message).toHaveValue('The hall opens at');
  });

// What the commands of this folder have in common. Runs before any package is installed.
import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import {
  createReadStream,
  createWriteStream,
  existsSync,
  lstatSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  unlinkSync,
  utimesSync,
} from 'node:fs';
import { delimiter, join, resolve } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { createBrotliDecompress } from 'node:zlib';
import { compressFiles } from './compress-files.mjs';

// Where the programs of the packages are. `npx` would fetch a missing one from the registry, whoever has its name there.
process.env.PATH = `${resolve('node_modules/.bin')}${delimiter}${process.env.PATH}`;

// A failed command has already printed its error; this script's stack trace would add nothing.
process.on('uncaughtException', ({ message }) => {
  console.error(message);
  process.exit(1);
});

/** Runs a command, and throws if it fails. With `quiet`, its output is shown only on failure. */
export function run(command, args, { env = {}, quiet = false } = {}) {
  return new Promise((resolve, reject) => {
    const output = quiet ? 'pipe' : 'inherit';
    const child = spawn(command, args, { stdio: ['ignore', output, output], env: { ...process.env, ...env } });
    const chunks = [];
    child.stdout?.on('data', (chunk) => chunks.push(chunk));
    child.stderr?.on('data', (chunk) => chunks.push(chunk));
    child.on('error', reject);
    child.on('close', (code) => {
      if (code === 0) resolve();
      else reject(new Error(`${Buffer.concat(chunks)}\n'${[command, ...args].join(' ')}' failed.`));
    });
  });
}

/** Installs the packages, unless all that the lock file names are there. */
export async function installPackages() {
  const installed = packages('node_modules/.package-lock.json');
  const isComplete = Object.entries(packages('package-lock.json')).every(
    ([path, { version, optional }]) => !path || optional || installed[path]?.version === version,
  );
  if (isComplete) return;
  // If node_modules is a symlink, npm would empty its target, which belongs to another checkout.
  if (lstatSync('node_modules', { throwIfNoEntry: false })?.isSymbolicLink()) unlinkSync('node_modules');
  // NODE_ENV=production would leave out what builds the app. A warning would say that the package with Chromium wants a newer Node: that is for
  // its script, and we use only its files.
  await run('npm', ['ci', '--include=dev', '--no-audit', '--no-fund', '--loglevel=error']);
}

function packages(lockFile) {
  return existsSync(lockFile) ? JSON.parse(readFileSync(lockFile, 'utf8')).packages : {};
}

/**
 * Returns the environment in which Playwright finds a Chromium: on Linux that of a package, with the libraries and fonts of the system's own,
 * which is installed if it is missing. Elsewhere an installed one, else Playwright's download. Headless shells are preferred, because they take a
 * third less processor time than full browsers.
 */
export async function installChromium(options) {
  const find = () =>
    process.env.CHROMIUM_PATH ||
    findProgram('chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable');
  if (!find()) await installDebianPackages(['chromium-headless-shell', 'fonts-liberation'], options);
  const isPacked = process.platform === 'linux' && process.arch === 'x64' && !process.env.CHROMIUM_PATH;
  if (find()) return { CHROMIUM_PATH: isPacked ? await unpackChromium() : find() };
  await run('playwright', ['install', '--only-shell', 'chromium'], options);
  return {};
}

/** Installs nginx for its test, which is skipped where there is none. With systemd, the installation would also start it. */
export async function installNginx(options) {
  if (!findProgram('nginx') && !existsSync('/run/systemd/system')) await installDebianPackages(['nginx'], options);
}

/** Does nothing where that cannot be done. */
async function installDebianPackages(names, options) {
  if (!findProgram('apt-get') || process.getuid() !== 0) return;
  await run('apt-get', ['update'], options)
    .then(() => run('apt-get', ['install', '-y', '--no-install-recommends', ...names], options))
    .catch(({ message }) => console.warn(message));
}

/** Unpacks the package's headless shell, and returns its path. It is faster than the system's, because its build is optimised further. */
async function unpackChromium() {
  const source = 'node_modules/@sparticuz/chromium';
  const { version } = JSON.parse(readFileSync(`${source}/package.json`, 'utf8'));
  const folder = `.angular/chromium-${version}`;
  if (!existsSync(folder)) {
    const unfinished = `${folder}-${process.pid}`;
    const unpack = (name, to, options) =>
      pipeline(createReadStream(`${source}/bin/${name}`), createBrotliDecompress(), createWriteStream(`${unfinished}/${to}`, options));
    mkdirSync(unfinished, { recursive: true });
    await Promise.all([unpack('chromium.br', 'chromium', { mode: 0o755 }), unpack('swiftshader.tar.br', 'swiftshader.tar')]);
    await run('tar', ['-xf', `${unfinished}/swiftshader.tar`, '-C', unfinished]);
    if (!existsSync(folder)) renameSync(unfinished, folder);
  }
  return join(process.cwd(), folder, 'chromium');
}

/** The path of the first of these programs that is installed. */
function findProgram(...names) {
  const folders = process.env.PATH.split(delimiter);
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find((path) => existsSync(path));
}

/** Builds the app into the folder `browser` of a folder, with its scripts joined and its files compressed. */
async function buildForProduction(folder, options) {
  await run('ng', ['build', '--stats-json', '--output-path', folder], options);
  const { joinScripts } = await import('./join-scripts.mjs');
  await joinScripts(folder);
  renameSync(join(folder, '3rdpartylicenses.txt'), join(folder, 'browser/3rdpartylicenses.txt'));
  await compressFiles(join(folder, 'browser'));
}

/** Builds a release into `dist`. Settings that it cannot use are refused before that. */
export async function buildDist() {
  const { tsImport } = await import('tsx/esm/api');
  const [{ settingsOf }, { release }] = await Promise.all(['./settings.ts', './release.ts'].map((it) => tsImport(it, import.meta.url)));
  const settings = settingsOf(process.env);
  release(await buildApp('production'), 'dist', settings);
}

/**
 * Builds the app unless the same sources were built before, and returns the folder. Each state of the sources has its own folder, so that a
 * build does not break browser tests that are running on another one.
 */
export async function buildApp(configuration, options) {
  const builds = '.angular/builds';
  const folder = `${builds}/${configuration}-${fingerprint()}`;
  if (!existsSync(folder)) {
    const unfinished = `${folder}-${process.pid}`;
    if (configuration === 'production') await buildForProduction(unfinished, options);
    else await run('ng', ['build', '--configuration', configuration, '--output-path', unfinished], options);
    if (!existsSync(folder)) renameSync(unfinished, folder);
  }
  utimesSync(folder, new Date(), new Date());
  readdirSync(builds)
    .map((name) => `${builds}/${name}`)
    .filter((path) => Date.now() - statSync(path).mtimeMs > 3 * 3_600_000)
    .forEach((path) => rmSync(path, { recursive: true, force: true }));
  return `${folder}/browser`;
}

function fingerprint() {
  const hash = createHash('sha256');
  const sources = ['src', 'public'].flatMap((folder) => readdirSync(folder, { recursive: true }).map((name) => join(folder, name)));
  const settings = [
    '.browserslistrc',
    'angular.json',
    'package-lock.json',
    'tsconfig.json',
    'tsconfig.app.json',
    'scripts/join-scripts.mjs',
    'scripts/compress-files.mjs',
  ];
  for (const path of [...settings, ...sources.sort()]) {
    const { mtimeMs, size } = statSync(path);
    if (!path.endsWith('.test.ts')) hash.update(`${path} ${mtimeMs} ${size}\n`);
  }
  return hash.digest('hex').slice(0, 12);
}

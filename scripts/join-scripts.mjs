// A step of the production build. Angular emits a separate script for whatever two lazy screens share, which gives hundreds of small
// ones. This joins the scripts that have the same users, and splits each catalogue of src/locales by script. The runtime side is
// src/core/lazy-load/joined-build.ts.
import { createHash } from 'node:crypto';
import { mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { minify } from 'rolldown/utils';
import { rollup } from 'rollup';

/** The start-up stages, by their entry sources. Each becomes one file, without the code of earlier stages. */
const stages = {
  main: [/^src\/main\.ts$/, /^angular:polyfills/],
  start: [/^src\/app\/start\.ts$/],
};

/** What says that there is no connection, and asks before something gets lost, has to be there without one. */
const messages = [/\/(error-notification\.service|failed-reads\.component)\.ts$/, /\/(generic-)?dialog\.service\.ts$/];

const everySession = [/\/session-services\.ts$/, /\/watch-enrollments\.ts$/, ...messages, /^node_modules\/idb\//];

/** What is loaded together. Code that several of these share gets its own file, so that nobody loads the rest for it. */
const packs = {
  signin: [/^src\/features\/signin\//, ...messages, /\/screen-focus\.ts$/],
  // Fetched at once for users with a session: all code that is needed until the programme shows on their device.
  desktop: [...everySession, /^src\/navigation\/layouts\/desktop/, /^src\/features\/programme\/list\/program/],
  phone: [
    ...everySession,
    /^src\/navigation\/layouts\/mobile/,
    /^src\/features\/programme\/list\/mobile/,
    /\/action-sheet\.component\.ts$/,
  ],
  // What a link of the backend needs besides: whoever comes by one waits for nothing else.
  links: [/\/hyperlink-action\.component\.ts$/],
};

/**
 * What is fetched in the background after the start, in this order, so that a slow line or none keeps nobody from opening it. Players, logins of
 * others and street maps are left out, as they are large and need a connection themselves.
 */
const later = {
  people: [
    /^src\/navigation\//, // menus
    /^src\/features\/programme\//,
    /^src\/features\/(agenda|inbox|chat)\//,
    /^src\/features\/(home|participants|exhibitors(?!\/edit)|products|contacts)\//,
    /^src\/features\/map\/(page|panel|picture)\//,
    /^src\/features\/settings\//,
    /^src\/features\/(?!exhibitors|map|oauth-consent|onboarding|signin|ticket-shop)/,
    /^src\/(repositories\/(?!file)|ui-kit\/(?!video))|^node_modules\/qr\//,
  ],
  organisers: [/^src\/admin\/(frame|start|check-in|announcements|people|lectures)\//],
};

/**
 * Code that at least so many screens use is in one file, whichever screens they are: most users load it anyway, and many small files take
 * longer than one. What only the console's screens use is in a file of its own, as most users never load it.
 */
const widelyUsed = { common: 8, shared: 4 };

/** All other sources are joined by the folder of their screen. */
const screenOf = (source) => /^src\/(features|admin)\/[^/]+\/(shared\/)?[^/]+/.exec(source)?.[0] ?? source;

const CATALOGUES = 'src/locales';
/** The placeholder in every file name until the build's hash is known. */
const HASH = 'BUILD_HASH';

/** Works in place, on the output of `ng build --stats-json`. */
export async function joinScripts(folder) {
  const root = join(folder, 'browser');
  const { outputs } = readJson(join(folder, 'stats.json'));
  const scripts = new Map(Object.entries(outputs).filter(([file]) => file.endsWith('.js')));
  const chunks = await bundle(root, scripts);
  const usedBy = (user) => chunks.filter(({ users }) => users.includes(user));
  const [[main], start, desktop, phone, links] = ['main', 'start', 'desktop', 'phone', 'links'].map(usedBy);

  // One file for all texts that a session needs at once: the few of the other kind of device weigh less than two more requests.
  const textsOf = (chunk) => (chunk === main ? 'start' : [...desktop, ...phone, ...links].includes(chunk) ? 'session' : chunk.name);
  const withTexts = chunks.filter((chunk) => messageIds(chunk.code).length);
  /** As in "common 12.js": a name alone stands for a script and its texts. The start script holds over a hundred such lists. */
  const filesOf = (needed) => {
    const scripts = needed.filter((chunk) => !start.includes(chunk)).map(({ name }) => name); // the page loads the start script itself
    const texts = needed.filter((chunk) => withTexts.includes(chunk)).map(textsOf);
    const endingOf = (name) => (!texts.includes(name) ? '.js' : !scripts.includes(name) ? '.json' : '');
    const names = [...new Set([...scripts, ...texts])].sort(); // lists in the same order compress better
    return names.map((name) => name + endingOf(name)).join(' ');
  };

  const files = new Map(chunks.map((chunk) => [chunk.fileName, withFetchBeforeImports(chunk, chunks, filesOf)]));
  const ahead = { startFiles: filesOf(start), desktopFiles: filesOf(desktop), phoneFiles: filesOf(phone), linkFiles: filesOf(links) };
  const build = JSON.stringify({ hash: HASH, ...ahead });
  files.set(main.fileName, `globalThis.mivoraBuild=${build};${files.get(main.fileName)}`);
  files.set('index.html', pageWith(readFileSync(join(root, 'index.html'), 'utf8'), main, start[0]));
  const catalogues = readdirSync(CATALOGUES)
    .filter((name) => name.endsWith('.json'))
    .map((name) => [basename(name, '.json'), readJson(join(CATALOGUES, name))]);
  for (const name of new Set(withTexts.map(textsOf))) {
    const ids = withTexts.filter((chunk) => textsOf(chunk) === name).flatMap(({ code }) => messageIds(code));
    for (const [locale, texts] of catalogues)
      files.set(`texts/${locale}/${name}-${HASH}.json`, JSON.stringify(Object.fromEntries(ids.map((id) => [id, texts[id]]))));
  }

  const named = (file) => chunks.find(({ fileName }) => fileName === file);
  const fetched = new Set([main, ...start, ...desktop, ...phone]);
  const laterFiles = (patterns) =>
    patterns.map((pattern) => {
      const first = chunks.filter(({ moduleIds }) => moduleIds.some((file) => pattern.test(scripts.get(file)?.entryPoint)));
      const needed = [...reach(first, ({ imports }) => imports.map(named))].filter((chunk) => !fetched.has(chunk));
      for (const chunk of needed) fetched.add(chunk);
      return filesOf(needed);
    });
  const media = readdirSync(join(root, 'media')).map((name) => `./media/${name}`);
  const iconFiles = ['favicon.svg', ...media.filter((name) => name.endsWith('.svg'))];
  const icons = Object.fromEntries(iconFiles.map((name) => [name, readFileSync(join(root, name), 'utf8')]));
  const [people, organisers] = [laterFiles(later.people), laterFiles(later.organisers)]; // in this order
  files.set(`later-${HASH}.json`, JSON.stringify({ icons, people, organisers }));

  // Few web servers know the ending .mjs, and browsers run no worker of an unknown type.
  for (const name of readdirSync(join(root, 'media')).filter((it) => it.endsWith('.mjs'))) {
    const known = name.replace(/mjs$/, 'js');
    renameSync(join(root, 'media', name), join(root, 'media', known));
    for (const [file, text] of files) files.set(file, text.replaceAll(name, known));
  }

  for (const file of scripts.keys()) rmSync(join(root, file));
  rmSync(join(folder, 'stats.json'));
  writeHashed(root, files);
}

/** Returns the joined scripts, each with the stage, the packs or the screens that use it. */
async function bundle(root, scripts) {
  const usersOf = findUsers(scripts);
  const groups = [...new Set([...scripts.keys()].map((file) => usersOf(file).join('~')))];
  const nameOf = (group) => (/^[a-z~]+$/.test(group) ? group.replaceAll('~', '-') : `${groups.indexOf(group)}`);
  const pageScripts = ['polyfills', 'main'].map((name) => [...scripts.keys()].find((file) => file.startsWith(name)));

  const load = (file) => {
    if (file === 'main') return pageScripts.map((script) => `import './${script}';`).join('');
    if (scripts.get(file).entryPoint?.startsWith(CATALOGUES)) return 'export default {};'; // only a development build reads them whole
    return withPatientDeferBlocks(readFileSync(join(root, file), 'utf8'));
  };
  const built = await rollup({
    input: 'main',
    preserveEntrySignatures: false,
    plugins: [
      {
        name: 'built-scripts',
        resolveId: (id) => basename(id),
        load,
        // Angular has minified each script; the joined ones only get new names.
        renderChunk: async (code, { fileName }) => (await minify(fileName, code, { module: true, compress: false })).code,
      },
    ],
  });
  const { output } = await built.generate({
    manualChunks: (file) => (file === 'main' ? file : nameOf(usersOf(file).join('~'))),
    entryFileNames: `[name]-${HASH}.js`,
    chunkFileNames: `[name]-${HASH}.js`,
  });
  return output.map((chunk) => ({ ...chunk, users: groups.find((group) => nameOf(group) === chunk.name)?.split('~') ?? [] }));
}

/** Scripts with the same users become one file. A script's imports have at least the same users, so the files form no cycle. */
function findUsers(scripts) {
  const entries = [...scripts].filter(([, { entryPoint }]) => entryPoint).map(([file, { entryPoint }]) => ({ file, source: entryPoint }));
  const importsOf = (file) => scripts.get(file).imports.flatMap(({ path, kind }) => (kind === 'import-statement' ? [path] : []));
  const entriesLike = (pattern) => {
    const found = entries.filter(({ source }) => pattern.test(source)).map(({ file }) => file);
    if (!found.length) throw new Error(`scripts/join-scripts.mjs names ${pattern}, but no such source is imported with import().`);
    return found;
  };
  const needs = (groups) => Object.entries(groups).map(([name, patterns]) => [name, reach(patterns.flatMap(entriesLike), importsOf)]);
  const [staged, packed] = [needs(stages), needs(packs)];
  const screens = entries.map(({ file, source }) => [screenOf(source), reach([file], importsOf)]);

  return (file) => {
    const among = (groups) => [...new Set(groups.filter(([, files]) => files.has(file)).map(([name]) => name))];
    if (among(staged).length) return among(staged).slice(0, 1);
    const together = among(packed);
    const ofSession = together.filter((pack) => pack === 'desktop' || pack === 'phone');
    if (ofSession.length && together.includes('signin')) return ['signin', 'desktop', 'phone']; // too little for a file per kind of device
    if (ofSession.length) return ofSession;
    if (together.includes('links')) return ['links'];
    const users = among(screens);
    const [pack] = Object.entries(widelyUsed).find(([, least]) => users.length >= least) ?? [];
    if (!pack) return users;
    return [users.every((screen) => screen.startsWith('src/admin/')) ? 'console' : pack];
  };
}

/** Inserts before each `import()` a fetch of all files that it needs and that the importing script has not loaded already. */
function withFetchBeforeImports(chunk, chunks, filesOf) {
  const named = (file) => chunks.find(({ fileName }) => fileName === file);
  const withImports = (first) => reach([first], ({ imports }) => imports.map(named));
  const present = withImports(chunk);
  return chunk.code.replace(new RegExp(`import\\(.\\./([\\w-]+-${HASH}\\.js).\\)`, 'g'), (call, file) => {
    const files = filesOf([...withImports(named(file))].filter((it) => !present.has(it)));
    return `mivoraBuild.fetchFiles(${JSON.stringify(files)}).then(()=>${call})`;
  });
}

/** Angular never loads a `@defer` block again once that has failed, so its imports wait for a connection instead. */
function withPatientDeferBlocks(code) {
  // The compiler writes the dependencies of a block as `() => [import('…').then((m) => m.Component), OtherComponent]`.
  const dependency = /import\("[^"]+"\)\.then\([\w$]+=>[\w$]+\.[\w$]+\)/g;
  const block = new RegExp(`\\(\\)=>\\[(?:(?:${dependency.source}|[\\w$]+)[,\\]])+`, 'g');
  return code.replace(block, (list) => list.replace(dependency, (call) => `mivoraBuild.importWhenConnected(()=>${call})`));
}

function messageIds(code) {
  return Array.from(code.matchAll(/@@([^:\s]+):/g), ([, id]) => id);
}

function pageWith(page, main, start) {
  return page
    .replace(/<link rel="modulepreload"[^>]*>|<script src="polyfills[^>]*><\/script>/g, '')
    .replace(/<script src="main[^"]*"/, `<link rel="modulepreload" href="${start.fileName}"><script src="${main.fileName}"`);
}

/** One hash for all files, since nearly all reference each other. Servers recognise an immutable file by its eight capitals or digits. */
function writeHashed(root, files) {
  const content = JSON.stringify([...files]);
  const hash = createHash('sha256').update(content).digest('hex').slice(0, 8).toUpperCase();
  for (const [name, text] of files) {
    const path = join(root, name.replace(HASH, hash));
    mkdirSync(dirname(path), { recursive: true });
    writeFileSync(path, text.replaceAll(HASH, hash));
  }
}

/** `first`, and everything that is reachable from it. */
function reach(first, next) {
  const found = new Set(first);
  for (const it of found) for (const other of next(it)) found.add(other);
  return found;
}

function readJson(path) {
  return JSON.parse(readFileSync(path, 'utf8'));
}

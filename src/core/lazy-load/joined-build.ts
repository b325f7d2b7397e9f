import { log } from '../log/logger';
import { CodeGoneError, CodeUnreachableError, importWhenConnected, servedVersion } from './missing-code';

// The browser counterpart of scripts/join-scripts.mjs. Runs before Angular is loaded, so nothing here may import Angular.

export type Texts = Readonly<Record<string, string>>;

/** Scripts and their texts, as in "common 12.js": a name alone stands for both. */
type Files = string;

interface JoinedBuild {
  /** Part of every file name. */
  readonly hash: string;
  /** The files needed at the start besides the page's own scripts, those that a session needs until its first screen shows, and those of links. */
  readonly startFiles: Files;
  readonly desktopFiles: Files;
  readonly phoneFiles: Files;
  readonly linkFiles: Files;
}

/** What the page may need later, whichever screen comes next. */
interface LaterFiles {
  /** Their markup by their address. */
  readonly icons: Readonly<Record<string, string>>;
  /** The code of what people use at an event, the most used first. */
  readonly people: readonly Files[];
  /** What organisers use besides. */
  readonly organisers: readonly Files[];
}

const DEADLINE_MS = 60_000;

/** The build writes it into the first script. A development build has none. */
export const joinedBuild = (globalThis as { mivoraBuild?: JoinedBuild }).mivoraBuild;

// The joined scripts call these two.
if (joinedBuild) Object.assign(joinedBuild, { fetchFiles: fetchForImport, importWhenConnected: importDeferred });

const fetched = new Map<string, Promise<void>>();
let [isDeferred, pressed, tellPressed] = [false, 0, (_isFetching: boolean) => {}];
let language: { readonly catalogue: string; readonly add: (texts: Texts) => void } | undefined;

/** From now on the texts of each script are fetched with it, and added before it runs. */
export function fetchTextsWithScripts(catalogue: string, add: (texts: Texts) => void): void {
  language = { catalogue, add };
}

/** Prefetches files that will soon be imported. If that fails, the import tries again. */
export function fetchAhead(files: Files): Promise<void> {
  return fetchFiles(files).catch(() => undefined);
}

/** Tells whether something that the user has pressed waits for its code. */
export function followPressedCode(tell: (isFetching: boolean) => void): void {
  tellPressed = tell;
}

export async function fetchLaterFiles(): Promise<LaterFiles> {
  const file = `later-${joinedBuild!.hash}.json`;
  return missingCode(file, async () => {
    const json = await (await get(file, 'low')).text();
    if (!json.startsWith('{')) throw new CodeGoneError(`the server has no ${file}`);
    return JSON.parse(json);
  });
}

/** Fetches a script and its texts into the browser's cache. As that can lose the script again, an import looks there once more. */
export async function fetchForLater(name: string): Promise<void> {
  const files = namesOf(name).filter((file) => !fetched.has(file));
  await Promise.all(files.map((file) => fetchOnce(file, 'low')));
  for (const file of files) if (file.endsWith('.js')) fetched.delete(file);
}

/** Resolves when no code is being fetched. */
export async function codeFetched(): Promise<void> {
  await Promise.allSettled(fetched.values());
}

/** Runs before every `import()`. */
async function fetchForImport(files: Files): Promise<void> {
  const isPressed = !isDeferred && !!navigator.userActivation?.isActive;
  if (isPressed && !pressed++) tellPressed(true);
  try {
    await fetchFiles(files);
  } finally {
    if (isPressed && !--pressed) tellPressed(false);
  }
}

/** For a `@defer` block, which itself shows that it waits. */
function importDeferred<T>(load: () => Promise<T>): Promise<T> {
  return importWhenConnected(() => {
    isDeferred = true;
    const code = load();
    isDeferred = false;
    return code;
  });
}

/**
 * Fetches all files of an `import()` into the browser's cache in parallel. Many browsers remember a failed import until the page is reloaded,
 * whereas a failed fetch can be retried.
 */
async function fetchFiles(files: Files): Promise<void> {
  await Promise.all(namesOf(files).map((file) => fetchOnce(file)));
}

function namesOf(files: Files): string[] {
  const names = (files.match(/\S+/g) ?? []).flatMap((name) => (name.includes('.') ? name : [`${name}.js`, `${name}.json`]));
  return names.map((name) => name.replace('.', `-${joinedBuild!.hash}.`));
}

function fetchOnce(file: string, priority?: RequestPriority): Promise<void> {
  let fetching = fetched.get(file);
  if (!fetching) {
    fetching = missingCode(file, () => (file.endsWith('.json') ? fetchTexts(file, priority) : fetchScript(file, priority)));
    fetching.catch(() => fetched.delete(file));
    fetched.set(file, fetching);
  }
  return fetching;
}

/** Tells what has no connection from what is gone. */
async function missingCode<T>(file: string, load: () => Promise<T>): Promise<T> {
  try {
    return await load();
  } catch (cause) {
    throw cause instanceof CodeGoneError ? cause : new CodeUnreachableError(`cannot fetch ${file}`, { cause });
  }
}

async function fetchScript(file: string, priority?: RequestPriority): Promise<void> {
  const answer = await get(file, priority);
  // Some servers send the page in place of what they do not have.
  if (answer.status >= 400 || answer.headers.get('content-type')?.includes('html')) throw new CodeGoneError(`the server has no ${file}`);
  await answer.arrayBuffer();
}

/** Texts that are missing on the server stay English, unless it has a newer version. */
async function fetchTexts(file: string, priority?: RequestPriority): Promise<void> {
  if (!language) return;
  const answer = await get(`texts/${language.catalogue}/${file}`, priority);
  const json = await answer.text();
  if (answer.ok && json.startsWith('{')) language.add(JSON.parse(json));
  else if ((await servedVersion()) === 'OTHER') throw new CodeGoneError(`the server has no texts in ${file}`);
  else log.error('the server has no texts in', file);
}

async function get(path: string, priority?: RequestPriority): Promise<Response> {
  if (location.protocol === 'file:') return readFile(path);
  const answer = await fetch(path, { signal: AbortSignal.timeout(DEADLINE_MS), priority });
  if (answer.status >= 500) throw new Error(`status ${answer.status}`);
  return answer;
}

/** In the web views of phones, `fetch` reads no files, not even where the page may. */
function readFile(path: string): Promise<Response> {
  return new Promise((resolve, reject) => {
    const request = new XMLHttpRequest();
    request.onload = () => resolve(new Response(request.responseText));
    request.onerror = () => reject(new Error('no such file'));
    request.open('GET', path);
    request.send();
  });
}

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

const DEADLINE_MS = 60_000;

/** The build writes it into the first script. A development build has none. */
export const joinedBuild = (globalThis as { mivoraBuild?: JoinedBuild }).mivoraBuild;

// The joined scripts call these two.
if (joinedBuild) Object.assign(joinedBuild, { fetchFiles, importWhenConnected });

const fetched = new Map<string, Promise<void>>();
let language: { readonly catalogue: string; readonly add: (texts: Texts) => void } | undefined;

/** From now on the texts of each script are fetched with it, and added before it runs. */
export function fetchTextsWithScripts(catalogue: string, add: (texts: Texts) => void): void {
  language = { catalogue, add };
}

/** Prefetches files that will soon be imported. If that fails, the import tries again. */
export function fetchAhead(files: Files): void {
  fetchFiles(files).catch(() => undefined);
}

/**
 * Runs before every `import()` and fetches all its files into the browser's cache in parallel. Many browsers remember a failed import
 * until the page is reloaded, whereas a failed fetch can be retried.
 */
async function fetchFiles(files: Files): Promise<void> {
  const names = (files.match(/\S+/g) ?? []).flatMap((name) => (name.includes('.') ? name : [`${name}.js`, `${name}.json`]));
  await Promise.all(names.map((name) => fetchOnce(name.replace('.', `-${joinedBuild!.hash}.`))));
}

function fetchOnce(file: string): Promise<void> {
  let fetching = fetched.get(file);
  if (!fetching) {
    fetching = (file.endsWith('.json') ? fetchTexts(file) : fetchScript(file)).catch((cause) => {
      fetched.delete(file);
      if (cause instanceof CodeGoneError) throw cause;
      throw new CodeUnreachableError(`cannot fetch ${file}`, { cause });
    });
    fetched.set(file, fetching);
  }
  return fetching;
}

async function fetchScript(file: string): Promise<void> {
  const answer = await get(file);
  // Some servers send the page in place of what they do not have.
  if (answer.status >= 400 || answer.headers.get('content-type')?.includes('html')) throw new CodeGoneError(`the server has no ${file}`);
  await answer.arrayBuffer();
}

/** Texts that are missing on the server stay English, unless it has a newer version. */
async function fetchTexts(file: string): Promise<void> {
  if (!language) return;
  const answer = await get(`texts/${language.catalogue}/${file}`);
  const json = await answer.text();
  if (answer.ok && json.startsWith('{')) language.add(JSON.parse(json));
  else if ((await servedVersion()) === 'OTHER') throw new CodeGoneError(`the server has no texts in ${file}`);
  else log.error('the server has no texts in', file);
}

async function get(path: string): Promise<Response> {
  if (location.protocol === 'file:') return readFile(path);
  const answer = await fetch(path, { signal: AbortSignal.timeout(DEADLINE_MS) });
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

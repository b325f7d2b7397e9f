import { log } from '../log/logger';

// Runs before Angular is loaded, so nothing here may import it.

const RETRY_MS = 5_000;
/** While the device says that it is offline. Not all tell when they no longer are. */
const OFFLINE_RETRY_MS = 60_000;
const DEADLINE_MS = 15_000;

/** A file of the app could not be fetched, because the network or the server is unreachable. */
export class CodeUnreachableError extends Error {}

/** The server has no such file. */
export class CodeGoneError extends Error {}

/** A failed `import()`, whose message differs between browsers, and that of a `@defer` block, which Angular reports without its cause. */
const failedImport = /dynamically imported module|module script failed|^NG0750/i;

/**
 * Why an `import()` has failed: the server cannot be reached, it has a newer version of the app, or a file is missing from this one.
 * Returns undefined for any other error.
 */
export async function whyCodeIsMissing(error: unknown): Promise<'UNREACHABLE' | 'REPLACED' | 'GONE' | undefined> {
  if (error instanceof CodeUnreachableError) return 'UNREACHABLE';
  if (!(error instanceof CodeGoneError) && !(error instanceof Error && failedImport.test(error.message))) return undefined;
  const served = await servedVersion();
  return served ? (served === 'OTHER' ? 'REPLACED' : 'GONE') : 'UNREACHABLE';
}

/** Whether the server's page starts the scripts that run here. Undefined if something else answers in its place, or nothing. */
export async function servedVersion(deadline = DEADLINE_MS): Promise<'SAME' | 'OTHER' | undefined> {
  const signal = AbortSignal.timeout(deadline);
  const page = await fetch(document.baseURI, { cache: 'no-store', signal }).then(
    (answer) => (answer.ok ? answer.text() : ''),
    () => '',
  );
  if (!page.includes('<kiv-mivora-app')) return undefined;
  const script = document.querySelector('script[src^="main"]')?.getAttribute('src');
  return page.includes(`"${script}"`) ? 'SAME' : 'OTHER';
}

/**
 * For imports that no user action would repeat: retries until the server can be reached. Code that seems to be gone is asked for once more: the
 * connection may have come back just after the import has failed.
 */
export async function importWhenConnected<T>(load: () => Promise<T>): Promise<T> {
  for (let why: Awaited<ReturnType<typeof whyCodeIsMissing>>; ;) {
    try {
      return await load();
    } catch (error) {
      const before = why;
      why = await whyCodeIsMissing(error);
      if (why === 'GONE' && before !== 'GONE') continue;
      if (why !== 'UNREACHABLE') throw error;
      log.warn('code waits for a connection');
      await onlineOrLater();
    }
  }
}

export function onlineOrLater(): Promise<void> {
  return new Promise((resolve) => {
    const goOn = () => {
      clearTimeout(timer);
      removeEventListener('online', goOn);
      resolve();
    };
    const timer = setTimeout(goOn, navigator.onLine ? RETRY_MS : OFFLINE_RETRY_MS);
    addEventListener('online', goOn);
  });
}

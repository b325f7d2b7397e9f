import { log } from '../log/logger';

// Runs before Angular is loaded, so nothing here may import it.

const RETRY_MS = 5_000;
const DEADLINE_MS = 15_000;

/** A file of the app could not be fetched, because the network or the server is unreachable. */
export class CodeUnreachableError extends Error {}

/**
 * Why an `import()` has failed: the server cannot be reached, or it no longer has the script, as after a deployment.
 * Returns undefined for any other error.
 */
export async function whyCodeIsMissing(error: unknown): Promise<'UNREACHABLE' | 'GONE' | undefined> {
  if (error instanceof CodeUnreachableError) return 'UNREACHABLE';
  // The error message differs between browsers, and none gives the cause.
  if (!(error instanceof TypeError && /dynamically imported module|module script failed/i.test(error.message))) return undefined;
  const signal = AbortSignal.timeout(DEADLINE_MS);
  const answer = await fetch(document.baseURI, { method: 'HEAD', cache: 'no-store', signal }).catch(() => undefined);
  return answer && answer.status < 500 ? 'GONE' : 'UNREACHABLE';
}

/** For imports that no user action would repeat: retries until the server can be reached. */
export async function importWhenConnected<T>(load: () => Promise<T>): Promise<T> {
  for (;;) {
    try {
      return await load();
    } catch (error) {
      if ((await whyCodeIsMissing(error)) !== 'UNREACHABLE') throw error;
      log.warn('code waits for a connection');
      await onlineOrLater();
    }
  }
}

function onlineOrLater(): Promise<void> {
  return new Promise((resolve) => {
    const goOn = () => {
      clearTimeout(timer);
      removeEventListener('online', goOn);
      resolve();
    };
    const timer = setTimeout(goOn, RETRY_MS);
    addEventListener('online', goOn);
  });
}

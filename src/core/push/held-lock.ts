import { Observable } from 'rxjs';

/**
 * Waits for a lock that one tab can hold at a time, and emits once this one has it. Completes when another tab has taken it away, and gives it back
 * when nobody listens any more. Fails where the browser refuses locks.
 */
export function heldLock(name: string, options: { readonly steal?: true } = {}): Observable<void> {
  return new Observable((subscriber) => {
    const end = new AbortController();
    let isHeld = false;
    navigator.locks
      .request(name, options.steal ? options : { signal: end.signal }, () => {
        isHeld = true;
        subscriber.next();
        return new Promise<void>((resolve) => subscriber.add(resolve));
      })
      .catch((error) => (isHeld ? subscriber.complete() : subscriber.error(error)));
    return () => end.abort();
  });
}

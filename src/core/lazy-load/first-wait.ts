// Runs before Angular is loaded, so nothing here may import it.

const WAITING_KEY = 'Mivora-waiting-since';
const LONG_MS = 3_000;

const now = () => performance.timeOrigin + performance.now();
const since = keptStart() ?? performance.timeOrigin;

/** Resolves when the user has waited long for the first screen, also if a login has loaded the page anew meanwhile. */
export function longFirstWait(): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, since + LONG_MS - now()));
}

/** To be called once. `isWaiting` says whether the page still shows that it is loading. */
export function keepStartOfWait(isWaiting: () => boolean): void {
  addEventListener('pagehide', () => {
    try {
      if (isWaiting()) sessionStorage.setItem(WAITING_KEY, `${since}`);
    } catch {
      // storage is switched off
    }
  });
}

function keptStart(): number | undefined {
  try {
    const kept = sessionStorage.getItem(WAITING_KEY);
    sessionStorage.removeItem(WAITING_KEY);
    return kept ? Number(kept) : undefined;
  } catch {
    return undefined; // storage is switched off
  }
}

import type { Observable } from 'rxjs';

const nothing = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg"/>';

/** Shows only the colour behind the pictures that cannot be loaded, and loads them again after an outage. Call it once. */
export function followMissingPictures(connectedAt: Observable<unknown>): void {
  const missing = new WeakMap<HTMLImageElement, string>();
  document.addEventListener(
    'error',
    ({ target }) => {
      if (!(target instanceof HTMLImageElement) || target.src === nothing) return;
      missing.set(target, target.src);
      target.src = nothing;
    },
    true, // it does not bubble
  );
  connectedAt.subscribe(() => {
    for (const picture of document.images) if (picture.src === nothing) picture.src = missing.get(picture)!;
  });
}

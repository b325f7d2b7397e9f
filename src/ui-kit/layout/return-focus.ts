import { afterNextRender, DestroyRef, effect, inject, Injector } from '@angular/core';

/** A field that is locked while its form is sent loses the focus, and gets it back after a failure. Needs an injection context. */
export function returnFocus(isLocked: () => boolean, error: () => unknown): void {
  const [injector, destroyRef] = [inject(Injector), inject(DestroyRef)];
  effect((onCleanup) => {
    if (!isLocked()) return;
    const focused = document.activeElement as HTMLElement | null;
    onCleanup(() => error() && !destroyRef.destroyed && afterNextRender(() => focused?.focus(), { injector }));
  });
}

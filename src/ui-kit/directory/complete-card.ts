import { effect, type Signal, signal } from '@angular/core';

const CARDS_PER_FRAME = 6;

/** The cards that are still to be completed, in the order of the list. */
const waiting = new Set<() => void>();
let isScheduled = false;

function schedule(): void {
  if (isScheduled) return;
  isScheduled = true;
  requestAnimationFrame(() => {
    isScheduled = false;
    for (const complete of [...waiting].slice(0, CARDS_PER_FRAME)) {
      waiting.delete(complete);
      complete();
    }
    if (waiting.size) schedule();
  });
}

/**
 * Whether a card of a `mv-directory-list` draws its expensive parts, such as tags and stars. They follow after the card, for a few cards in
 * each frame, so that many new cards do not block the page, and wait while the user is jumping through the list. Once drawn, they stay. Needs
 * an injection context.
 */
export function completeCard(isPassing: Signal<boolean>): Signal<boolean> {
  const isComplete = signal(false);
  const complete = () => isComplete.set(true);
  effect((onCleanup) => {
    if (isPassing()) return;
    waiting.add(complete);
    schedule();
    onCleanup(() => waiting.delete(complete));
  });
  return isComplete;
}

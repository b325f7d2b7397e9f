import { effect, type Signal, signal } from '@angular/core';

/**
 * Whether a card of a `mv-directory-list` draws its expensive parts, such as tags and stars. They follow one frame after the card, so that
 * many new cards do not block the page, and wait while the user is jumping through the list. Once drawn, they stay. Needs an injection context.
 */
export function completeCard(isPassing: Signal<boolean>): Signal<boolean> {
  const isComplete = signal(false);
  effect((onCleanup) => {
    if (isPassing()) return;
    const frame = requestAnimationFrame(() => isComplete.set(true));
    onCleanup(() => cancelAnimationFrame(frame));
  });
  return isComplete;
}

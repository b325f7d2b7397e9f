import { afterRenderEffect, computed, linkedSignal, type Signal } from '@angular/core';

interface Steps {
  /** How many there are. */
  readonly count: () => number;
  readonly first: number;
  readonly step: number;
  /** Another value begins anew. */
  readonly round?: () => unknown;
}

/** How many parts of a component are drawn: some at first, and the others in steps, as all at once would block the page. */
export function drawnInSteps({ count, first, step, round = () => undefined }: Steps): Signal<number> {
  const drawn = linkedSignal({ source: computed(round), computation: () => first });
  afterRenderEffect(() => {
    if (drawn() < count()) setTimeout(() => drawn.update((before) => before + step));
  });
  return drawn;
}

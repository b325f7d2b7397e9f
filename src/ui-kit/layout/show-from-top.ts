import { computed, effect, type Signal, untracked } from '@angular/core';
import type { SidebarContainerComponent } from './sidebar-container.component';

/**
 * For a page that is kept while its list opens one item after the other: when another item is selected, scrolls to the top and closes the
 * list if it lies over the page. Called in the constructor of the page's component.
 */
export function showFromTop(
  selected: () => unknown,
  scroller: () => HTMLElement | undefined,
  list?: Signal<SidebarContainerComponent | undefined>,
): void {
  const item = computed(selected);
  effect(() => {
    if (!item()) return;
    untracked(() => {
      scroller()?.scrollTo(0, 0);
      if (list?.()?.isOverlay()) list()?.toggle();
    });
  });
}

import { OverlayContainer } from '@angular/cdk/overlay';
import { DestroyRef, inject } from '@angular/core';

/** Makes the controls in menus and dialogs as small as those of the pages. For the constructors of the frames on desktops. */
export function useSmallOverlays(): void {
  const { classList } = inject(OverlayContainer).getContainerElement();
  classList.add('mv-console');
  inject(DestroyRef).onDestroy(() => classList.remove('mv-console'));
}

import { Directive, inject, NgModule } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatMenuModule, MatMenuTrigger } from '@angular/material/menu';
import { screenChanges } from '../dialogs/screen-changes';

export { MatMenuTrigger };

/** Closes a menu when the screen changes, even if its button stays on the page, as in the header. */
@Directive({ selector: '[matMenuTriggerFor]' }) // eslint-disable-line @angular-eslint/directive-selector
export class CloseMenuOnNavigationDirective {
  constructor() {
    const trigger = inject(MatMenuTrigger);
    screenChanges()
      .pipe(takeUntilDestroyed())
      .subscribe(() => trigger.menuOpen && trigger.closeMenu());
  }
}

@NgModule({ imports: [CloseMenuOnNavigationDirective], exports: [MatMenuModule, CloseMenuOnNavigationDirective] })
export class MenuModule {}

import { Directive, ElementRef, inject, NgModule } from '@angular/core';
import { MAT_BUTTON_TOGGLE_DEFAULT_OPTIONS, MatButtonToggleModule } from '@angular/material/button-toggle';

/** Each toggle opens a screen of its own: the arrow keys only lead to it, and Enter or Space opens it. */
@Directive({ selector: 'mat-button-toggle-group[mvOpensScreens]' })
export class OpensScreensDirective {
  constructor() {
    const group = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const moveFocus = (event: KeyboardEvent) => {
      const step = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 }[event.key];
      if (!step) return;
      event.preventDefault();
      event.stopPropagation(); // the group would choose what gets the focus
      const toggles = [...group.querySelectorAll('button')];
      toggles.at((toggles.indexOf(event.target as HTMLButtonElement) + step) % toggles.length)?.focus();
    };
    group.addEventListener('keydown', moveFocus, { capture: true });
  }
}

@NgModule({ imports: [OpensScreensDirective], exports: [MatButtonToggleModule, OpensScreensDirective] })
export class ButtonToggleModule {
  constructor() {
    const options = inject(MAT_BUTTON_TOGGLE_DEFAULT_OPTIONS); // as in slide-toggle.ts
    options.hideSingleSelectionIndicator = true;
    options.hideMultipleSelectionIndicator = true;
  }
}

import { hasModifierKey } from '@angular/cdk/keycodes';
import { Directive, ElementRef, inject } from '@angular/core';
import { MatFormFieldControl } from '@angular/material/form-field';
import type { MatSelect } from '@angular/material/select';

/** Arrow keys and letters open the list and lead through it, and Enter chooses. In Material's closed lists, each of them would choose. */
@Directive({ selector: 'mat-select' }) // eslint-disable-line @angular-eslint/directive-selector
export class SelectKeysDirective {
  constructor() {
    const select = inject(MatFormFieldControl, { self: true }) as MatSelect; // its code loads only with a list
    const open = (event: KeyboardEvent) => {
      const { key } = event;
      const isOpening = /^(Arrow.*|Home|End|\S)$/.test(key) && !hasModifierKey(event, 'altKey', 'ctrlKey', 'metaKey');
      if (select.panelOpen || !isOpening) return;
      select.open();
      if (!key.startsWith('Arrow')) return; // the open list takes the others
      event.preventDefault();
      event.stopImmediatePropagation();
    };
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('keydown', open, { capture: true });
  }
}

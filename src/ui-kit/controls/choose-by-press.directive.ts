import { hasModifierKey } from '@angular/cdk/keycodes';
import { Directive, ElementRef, inject } from '@angular/core';

const steps: Readonly<Record<string, number>> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

/**
 * For toggles and radio buttons of which each opens a screen or is saved at once: the arrow keys only lead to it, and Enter or Space chooses.
 * `ScreenFocus` leaves the focus on such a group when the next screen has it too.
 */
@Directive({ selector: '[mvChooseByPress]' })
export class ChooseByPressDirective {
  constructor() {
    const group = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const moveFocus = (event: KeyboardEvent) => {
      const choice = event.target as HTMLElement;
      const step = hasModifierKey(event) ? undefined : steps[event.key];
      if (event.key === 'Enter' && choice.matches('input')) choice.click();
      if (!step) return;
      event.preventDefault();
      event.stopPropagation(); // the group would choose what gets the focus
      const choices = [...group.querySelectorAll<HTMLElement>('button:enabled, input:enabled')];
      choices.at((choices.indexOf(choice) + step) % choices.length)?.focus();
    };
    group.addEventListener('keydown', moveFocus, { capture: true });
  }
}

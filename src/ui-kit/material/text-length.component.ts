import { LiveAnnouncer } from '@angular/cdk/a11y';
import { ChangeDetectionStrategy, Component, effect, ElementRef, inject, input } from '@angular/core';

/** With so few characters left, screen readers say it. */
const LITTLE = 10;
/** How long the user has to pause, in milliseconds. */
const PAUSE = 1000;

/**
 * How much of its longest text a field has: `<mat-hint align="end"><mv-text-length [length]="text.length" [of]="200" /></mat-hint>`. Screen
 * readers would read a plain hint again with each letter.
 */
@Component({
  selector: 'mv-text-length',
  template: `{{ length() }} / {{ of() }}`,
  styles: `
    :host {
      white-space: nowrap;
    }
  `,
  host: { 'aria-hidden': 'true' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TextLengthComponent {
  readonly length = input.required<number>();
  readonly of = input.required<number>();

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const announcer = inject(LiveAnnouncer);
    effect((onCleanup) => {
      const [length, longest] = [this.length(), this.of()];
      if (longest - length > LITTLE || !nativeElement.closest('mat-form-field:focus-within')) return;
      const text = $localize`:@@form_field.text_length:${length}:length: of ${longest}:longest: characters`;
      const timer = setTimeout(() => void announcer.announce(text), PAUSE);
      onCleanup(() => clearTimeout(timer));
    });
  }
}

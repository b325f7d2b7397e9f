/*
 * Shows a heading and a text with a button that copies the text. The press goes straight to the
 * clipboard service, which also tells the user the result.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ClipboardService } from './clipboard.service';

/** What the user wrote about or to something that is gone by now, to copy it. */
@Component({
  selector: 'mv-text-to-copy',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  template: `
    <h3>{{ heading() }}</h3>
    <p>{{ text() }}</p>
    <button matButton="outlined" type="button" (click)="clipboard.copyText(text())">{{ copyLabel }}</button>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: start;
      gap: var(--mv-2);
      padding: var(--mv-4);
      text-align: start;
    }

    h3 {
      color: var(--mv-ink);
      font: var(--mv-label);
    }

    p {
      max-height: 120px;
      overflow-y: auto;
      overflow-wrap: anywhere;
      white-space: pre-wrap;
    }
  `,
})
export class TextToCopyComponent {
  /**
   * The default is for something unsent; other uses pass their own heading.
   */
  readonly heading = input($localize`:@@chat_lib.unsent.title:This was not sent`);
  /**
   * Line breaks are kept on display. The box scrolls beyond 120px, but the button copies the whole
   * text.
   */
  readonly text = input.required<string>();

  protected readonly copyLabel = $localize`:@@i18n_lib.translated_text.copy:Copy text`;
  protected readonly clipboard = inject(ClipboardService);
}

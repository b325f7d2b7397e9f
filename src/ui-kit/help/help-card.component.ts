/*
 * Shows the text of one help key while the shared help toggle is on. Toggle and key feed a
 * resource, whose loader imports the texts on demand; the template shows the text, or a note if
 * the import failed.
 */
import { ChangeDetectionStrategy, Component, inject, input, resource } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { HelpCard } from './help-card-texts';
import { HelpToggleService } from './help-toggle.service';

/** Explains a setting under its heading, while help is shown: `<kiv-help-lib-help-card help="TAG_EDITOR" />`. */
@Component({
  selector: 'kiv-help-lib-help-card',
  template: `
    @if (text.error()) {
      <p i18n="@@help_lib.load_error">The help could not be loaded.</p>
    } @else if (text.value(); as value) {
      <p>{{ value }}</p>
    }
  `,
  styles: `
    :host {
      display: block;
      max-width: 62ch;
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }

    :host:empty {
      display: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HelpCardComponent {
  readonly help = input.required<HelpCard>();

  private readonly toggle = inject(HelpToggleService);
  private readonly isShown = toSignal(this.toggle.isShown);
  protected readonly text = resource({
    // Undefined keeps the loader from running, so nothing is imported while help is off. Switching
    // help off also drops the text, which leaves the host empty and thus hidden.
    params: () => (this.isShown() ? this.help() : undefined),
    loader: async ({ params }) => (await import('./help-card-texts')).helpCardTexts[params],
  });

  constructor() {
    // `offer` calls `inject`, so it has to run in the constructor.
    this.toggle.offer();
  }
}

import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';

/** What a directory can be searched for, besides words. */
export interface DirectoryHint {
  readonly id: string;
  /** A key of `kinds`. */
  readonly kind: string;
  readonly label: string;
  /** What it belongs to, where others have the same label. */
  readonly above?: string;
}

/** What a directory is searched for, besides words. A press removes it. */
@Component({
  selector: 'mv-picked-hints',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    @for (hint of hints(); track hint.id) {
      <button type="button" (click)="remove.emit(hint)">
        <span class="cdk-visually-hidden" i18n="@@participant_lib.hint.remove">Remove</span>
        @if (kinds()[hint.kind]; as kind) {
          <span class="kind">{{ kind }}</span>
        }
        <span class="label">{{ hint.label }}</span>
        <mat-icon svgIcon="kiv-close" />
      </button>
    }
  `,
  styles: `
    @use 'chip';

    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--mv-2);
    }

    button {
      @include chip.chip;
      @include chip.selected;
    }

    .kind {
      font: var(--mv-caption);
    }

    .label {
      overflow: hidden;
      text-overflow: ellipsis;
    }

    mat-icon {
      flex: none;
      width: 16px;
      height: 16px;
    }

    :host-context(.is-phone) button {
      max-width: 280px;
    }
  `,
})
export class PickedHintsComponent<H extends DirectoryHint> {
  readonly hints = input.required<readonly H[]>();
  /** The names of the kinds. Where a label says enough, its kind has none. */
  readonly kinds = input<Readonly<Record<string, string>>>({});
  readonly remove = output<H>();
}

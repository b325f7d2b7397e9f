import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { SearchInputComponent } from '../search-input/search-input.component';

/** What a directory can be searched for, besides words. */
export interface DirectoryHint {
  readonly id: string;
  /** A key of `kinds`. */
  readonly kind: string;
  readonly label: string;
}

/** The search field of a directory with its hints, grouped by kind. Those that are picked show below it. */
@Component({
  selector: 'mv-directory-search-field',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, SearchInputComponent],
  template: `
    <kiv-search-input
      [placeHolder]="placeHolder()"
      [focusOnCreate]="focusOnCreate()"
      [resultsTemplate]="hints().length ? results : null"
      [value]="text()"
      (searchInput)="textChange.emit($event)"
    />
    @if (picked().length) {
      <div class="picked">
        @for (hint of picked(); track hint.id) {
          <button type="button" (click)="remove.emit(hint)">
            <span class="cdk-visually-hidden" i18n="@@participant_lib.hint.remove">Remove</span>
            <span class="kind">{{ kinds()[hint.kind] }}</span>
            <span class="label">{{ hint.label }}</span>
            <mat-icon svgIcon="kiv-close" />
          </button>
        }
      </div>
    }

    <ng-template #results>
      <div class="hints">
        @for (group of groups(); track group.kind) {
          <span class="kind" aria-hidden="true">{{ group.kind }}</span>
          <div class="group">
            @for (hint of group.hints; track hint.id) {
              <button type="button" (click)="pick.emit(hint)">
                <span class="cdk-visually-hidden">{{ group.kind }}</span>
                <span class="label">{{ hint.label }}</span>
              </button>
            }
          </div>
        }
      </div>
    </ng-template>
  `,
  styleUrl: './directory-search-field.component.scss',
})
export class DirectorySearchFieldComponent<H extends DirectoryHint> {
  readonly placeHolder = input.required<string>();
  readonly text = input.required<string>();
  readonly focusOnCreate = input(false, { transform: booleanAttribute });
  /** The names of the kinds, in the order in which they show. */
  readonly kinds = input.required<Readonly<Record<string, string>>>();
  readonly hints = input.required<readonly H[]>();
  readonly picked = input.required<readonly H[]>();

  readonly textChange = output<string>();
  readonly pick = output<H>();
  readonly remove = output<H>();

  protected readonly groups = computed(() =>
    Object.entries(this.kinds())
      .map(([key, kind]) => ({ kind, hints: this.hints().filter((hint) => hint.kind === key) }))
      .filter(({ hints }) => hints.length),
  );
}

import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output, signal } from '@angular/core';
import { searchWords } from '@core/values/search-text';
import { MarkedTextComponent } from '../marked-text/marked-text.component';
import { SearchInputComponent } from '../search-input/search-input.component';
import { TagWithLineageComponent } from '../tags/tag-with-lineage.component';
import { type DirectoryHint, PickedHintsComponent } from './picked-hints.component';

/** A record that fits what the user types. */
export interface DirectoryRecordHint {
  readonly id: unknown;
  readonly name: string;
  readonly picture?: string;
  /** With the tags above it, from the top of their tree down. */
  readonly tag?: { readonly title: string; readonly lineage?: readonly string[] };
  /** Another text by which it was found. */
  readonly detail?: string;
}

/**
 * The search field of a directory with its hints, grouped by kind. Those that are picked show below it. Enter hides the hints until the user
 * goes on typing.
 */
@Component({
  selector: 'mv-directory-search-field',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MarkedTextComponent, PickedHintsComponent, SearchInputComponent, TagWithLineageComponent],
  template: `
    <kiv-search-input
      [placeHolder]="placeHolder()"
      [focusOnCreate]="focusOnCreate()"
      [resultsTemplate]="!isSubmitted() && (hints().length || records().length) ? results : null"
      [value]="text()"
      (searchInput)="isSubmitted.set(false); textChange.emit($event)"
      (focusin)="isSubmitted.set(false)"
      (keydown.enter)="submit($event.target)"
    />
    @if (picked().length) {
      <mv-picked-hints [hints]="picked()" [kinds]="kinds()" (remove)="remove.emit($event)" />
    }

    <ng-template #results>
      @if (groups().length) {
        <div class="hints">
          @for (group of groups(); track group.kind) {
            <span class="kind" aria-hidden="true">{{ group.kind }}</span>
            <div class="group">
              @for (hint of group.hints; track hint.id) {
                <button type="button" (click)="pick.emit(hint)">
                  <span class="cdk-visually-hidden">{{ group.kind }}</span>
                  @if (hint.above) {
                    <span class="above">{{ hint.above }} ›</span>
                  }
                  <span class="label">{{ hint.label }}</span>
                </button>
              }
            </div>
          }
        </div>
      }
      @for (record of records(); track record.id) {
        <button type="button" class="record" (click)="open.emit(record)">
          @if (record.picture) {
            <img alt="" [src]="record.picture" />
          }
          <mv-marked-text class="label" [text]="record.name" [words]="words()" />
          @if (record.tag; as tag) {
            <kiv-tag-with-lineage [title]="tag.title" [lineage]="tag.lineage ?? []" />
          } @else if (record.detail; as detail) {
            <mv-marked-text class="detail" [text]="detail" [words]="words()" />
          }
        </button>
      }
    </ng-template>
  `,
  styleUrl: './directory-search-field.component.scss',
})
export class DirectorySearchFieldComponent<H extends DirectoryHint, R extends DirectoryRecordHint> {
  readonly placeHolder = input.required<string>();
  readonly text = input.required<string>();
  readonly focusOnCreate = input(false, { transform: booleanAttribute });
  /** The names of the kinds, in the order in which they show. */
  readonly kinds = input.required<Readonly<Record<string, string>>>();
  readonly hints = input.required<readonly H[]>();
  readonly picked = input<readonly H[]>([]);
  readonly records = input<readonly R[]>([]);

  readonly textChange = output<string>();
  readonly pick = output<H>();
  readonly remove = output<H>();
  readonly open = output<R>();

  protected readonly isSubmitted = signal(false);
  protected readonly words = computed(() => searchWords(this.text()));

  protected readonly groups = computed(() =>
    Object.entries(this.kinds())
      .map(([key, kind]) => ({ kind, hints: this.hints().filter((hint) => hint.kind === key) }))
      .filter(({ hints }) => hints.length),
  );

  protected submit(target: EventTarget | null): void {
    if (target instanceof HTMLInputElement) this.isSubmitted.set(true);
  }
}

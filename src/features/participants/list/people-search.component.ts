/*
 * Draws a search field, the hints it offers and the hints already picked. It keeps no search state
 * of its own: text and picked hints come in through the query, and typing or clicking goes out as
 * an event through a single output. A clicked hint therefore moves between the two lists once the
 * parent passes changed inputs.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import type { ParticipantQuery } from '../data/participant-search.service';
import { hintKinds, type SearchHint } from '../data/search-hints';
import type { ParticipantListEvent } from './participant-list.view-model';

/** The search field with its hints. Those that are picked show below it. */
@Component({
  selector: 'kiv-participant-lib-people-search',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, SearchInputComponent],
  template: `
    <kiv-search-input
      placeHolder="Search by name, company or keyword"
      i18n-placeHolder="@@participant_lib.list.search"
      [focusOnCreate]="focusOnCreate()"
      [resultsTemplate]="hints().length ? results : null"
      [value]="query().text"
      (searchInput)="action.emit({ type: 'SEARCH', text: $event })"
    />
    @if (query().hints.length) {
      <div class="picked">
        @for (hint of query().hints; track hint.id) {
          <button type="button" (click)="action.emit({ type: 'REMOVE_HINT', hint })">
            <span class="cdk-visually-hidden" i18n="@@participant_lib.hint.remove">Remove</span>
            <span class="kind">{{ kinds[hint.kind] }}</span>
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
              <button type="button" (click)="action.emit({ type: 'ADD_HINT', hint })">
                <span class="cdk-visually-hidden">{{ group.kind }}</span>
                <span class="label">{{ hint.label }}</span>
              </button>
            }
          </div>
        }
      </div>
    </ng-template>
  `,
  styleUrl: './people-search.component.scss',
})
export class PeopleSearchComponent {
  readonly query = input.required<ParticipantQuery>();
  /**
   * The hints on offer; the picked ones are in `query().hints`. While this list is empty, the
   * search field gets null in place of the results template.
   */
  readonly hints = input.required<readonly SearchHint[]>();
  /**
   * The transform lets a bare `focusOnCreate` attribute count as true.
   */
  readonly focusOnCreate = input(false, { transform: booleanAttribute });
  readonly action = output<ParticipantListEvent>();

  /**
   * Turns the key in `hint.kind` into the words shown before a picked hint.
   */
  protected readonly kinds = hintKinds;
  /**
   * Groups follow the order of the entries in `hintKinds`, and hints keep their incoming order
   * within a group. Kinds without hints drop out, so no heading stands alone. A hint whose kind is
   * not a key of `hintKinds` would not show.
   */
  protected readonly groups = computed(() =>
    Object.entries(hintKinds)
      .map(([key, kind]) => ({ kind, hints: this.hints().filter((hint) => hint.kind === key) }))
      .filter(({ hints }) => hints.length),
  );
}

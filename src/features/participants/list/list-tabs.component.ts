/*
 * Draws a button for each offered list and turns a click into an event for the parent, keeping no
 * state of its own. The mark on the current button follows the `selected` input, so it moves only
 * after the parent has handled the event and passed a new filter down.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { ScrollContainerComponent } from '@ui-kit/layout/scroll-container.component';
import type { ParticipantListFilter } from '@navigation/screens/participant-lib-route.service';
import type { OfferedList } from '../data/offered-lists';
import type { ParticipantListEvent } from './participant-list.view-model';

/** Leads from one list of people to another. */
@Component({
  selector: 'kiv-participant-lib-list-tabs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ScrollContainerComponent],
  template: `
    <kiv-horizontal-scroll-lib-scroll-container>
      <nav aria-label="Lists" i18n-aria-label="@@participant_lib.list.lists">
        @for (list of lists(); track list.filter) {
          <button type="button" [attr.aria-current]="list.filter === selected() ? 'page' : null" (click)="open(list)">
            {{ list.label }}
          </button>
        }
      </nav>
    </kiv-horizontal-scroll-lib-scroll-container>
  `,
  styles: `
    @use '../../../ui-kit/directory/chip';

    :host {
      display: block;
      min-width: 0;
    }

    nav {
      display: flex;
      gap: 10px;
    }

    button {
      @include chip.chip;

      height: 44px;
      border-radius: var(--mv-r-m);

      &[aria-current] {
        @include chip.selected;

        font-weight: 600;
      }
    }

    :host-context(.is-phone) {
      nav {
        gap: var(--mv-2);
        padding: 2px var(--mv-4);
      }

      button {
        height: 32px;
        border-radius: 8px;
      }
    }
  `,
})
export class ListTabsComponent {
  /**
   * The template tracks the buttons by filter, so a filter should occur once at the most.
   */
  readonly lists = input.required<readonly OfferedList[]>();
  /** Undefined while the favourites show. */
  readonly selected = input<ParticipantListFilter>();
  readonly action = output<ParticipantListEvent>();

  /**
   * A list with a registration leaves the query alone and emits REGISTER. For the others,
   * onlyFavorites is reset together with the filter, as a click on a tab while the favourites show
   * would otherwise still list favourites only.
   */
  protected open({ filter, registration }: OfferedList): void {
    this.action.emit(
      registration
        ? { type: 'REGISTER', orgAnonConfigId: registration }
        : { type: 'DIRECTORY', action: { type: 'NARROW', changes: { filter, onlyFavorites: false } } },
    );
  }
}

/*
 * Shows the search input and, once a chat name is known, a button that lifts the limit to that
 * chat. The text comes in with the view and leaves as SEARCH events; no copy of it is kept here.
 * Focus goes round in the same way: takesFocus in the view moves the focus, and HAS_FOCUS reports
 * that it is done.
 */
import { afterRenderEffect, ChangeDetectionStrategy, Component, computed, input, output, untracked, viewChild } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { labelOf } from '@ui-kit/controls/label-of';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import type { InboxSearchEvent, InboxSearchView } from './inbox-search.view-model';

/** The field of the search, with the one chat to which it may be limited. */
@Component({
  selector: 'kiv-inbox-lib-search-field',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, SearchInputComponent],
  template: `
    <kiv-search-input
      [placeHolder]="placeHolder()"
      [found]="search().found"
      [value]="search().text"
      (searchInput)="action.emit({ type: 'SEARCH', text: $event })"
    />
    @if (search().chatName; as name) {
      <button matButton="tonal" type="button" [attr.aria-label]="labelOf(searchAll, name)" (click)="action.emit({ type: 'SEARCH_ALL' })">
        <span>{{ name }}</span><mat-icon iconPositionEnd svgIcon="kiv-close" />
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--mv-2);
    }

    button {
      justify-self: start;
      max-width: 100%;
    }

    span {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
})
export class SearchFieldComponent {
  readonly search = input.required<InboxSearchView>();
  readonly action = output<InboxSearchEvent>();

  protected readonly labelOf = labelOf;
  protected readonly searchAll = $localize`:@@inbox_lib.search.all_chats:Search all chats`;
  /**
   * An empty name differs from undefined: a chat is chosen, but its name is not known yet. The
   * hint already speaks of one chat then, while the button is still missing.
   */
  protected readonly placeHolder = computed(() =>
    this.search().chatName === undefined
      ? $localize`:@@inbox_lib.search.placeholder:Search messages`
      : $localize`:@@inbox_lib.search.in_chat:Search in this chat`,
  );
  private readonly field = viewChild.required(SearchInputComponent);

  constructor() {
    // Runs after rendering, when the input exists and can take the focus.
    afterRenderEffect(() => {
      if (!this.search().takesFocus) return;
      // Signals read while focusing must not become dependencies, or their changes would run this
      // effect again.
      untracked(() => this.field().focus());
      // The service then resets takesFocus. If it stayed set, each new view, as after a typed
      // letter, would take the focus again.
      this.action.emit({ type: 'HAS_FOCUS' });
    });
  }
}

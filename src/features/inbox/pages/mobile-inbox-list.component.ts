/*
 * Switches one screen between the user's chats and the hits of a search, as the search view model
 * decides. The search field, the header and the choice of a chat all send their events to that
 * view model, and its answer comes back as one signal that the template and the header both read.
 * The view model is provided here, so each instance of the screen has its own.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';
import { InboxListComponent } from '../list/inbox-list.component';
import { HitListComponent } from '../search/hit-list.component';
import { InboxSearchViewModel } from '../search/inbox-search.view-model';
import { SearchFieldComponent } from '../search/search-field.component';
import { InboxPromptsService } from './inbox-prompts.service';

/** The user's chats on a phone. A button of the header opens the search of their messages. */
@Component({
  selector: 'kiv-inbox-lib-mobile-inbox-list-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [HitListComponent, InboxListComponent, ScrollRestoreDirective, SearchFieldComponent],
  providers: [InboxSearchViewModel],
  template: `
    @let search = view();
    @if (search.isFieldShown) {
      <kiv-inbox-lib-search-field [search]="search" (action)="viewModel.handle($event)" />
    }
    @if (search.isSearching) {
      <kiv-inbox-lib-hit-list [kivScrollRestore]="'hits of ' + search.text" />
    } @else {
      <kiv-inbox-lib-inbox-list (chosen)="viewModel.handle({ type: 'LEAVE_CHAT' })" />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
      background: var(--mv-sheet);
    }

    kiv-inbox-lib-search-field {
      flex: none;
      padding: var(--mv-1) var(--mv-4) var(--mv-2);
    }

    kiv-inbox-lib-hit-list,
    kiv-inbox-lib-inbox-list {
      flex: 1;
      min-height: 0;
    }
  `,
})
export class MobileInboxListViewComponent {
  protected readonly viewModel = inject(InboxSearchViewModel);
  /**
   * The template and the header read fields of the view without a check for undefined. That holds
   * because requireSync demands a first value during the subscription.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  constructor() {
    // Runs at each creation of the screen, and the service itself ignores the repeats. The list
    // does not wait for the answers.
    void inject(InboxPromptsService).ask();
    // The header is passed as a function, which reads the signal anew at each call. A plain value
    // would stay as it was at construction.
    showMobileHeader(
      () => this.view().header,
      (event) => this.viewModel.handle(event),
    );
  }
}

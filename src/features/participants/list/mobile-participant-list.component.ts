import { CdkScrollable } from '@angular/cdk/scrolling';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { ListTabsComponent } from './list-tabs.component';
import { ParticipantListViewModel } from './participant-list.view-model';
import { PeopleListComponent } from './people-list.component';
import { PeopleSearchComponent } from './people-search.component';

/** The people of an event on a phone: search and favourites are buttons of the header. */
@Component({
  selector: 'kiv-participant-lib-mobile-participant-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CdkScrollable, ListTabsComponent, PeopleListComponent, PeopleSearchComponent],
  providers: [ParticipantListViewModel],
  template: `
    @if (view(); as view) {
      <div class="top">
        @if (view.isSearchShown) {
          <kiv-participant-lib-people-search focusOnCreate [query]="view.query" [hints]="view.hints" (action)="viewModel.handle($event)" />
        }
        <kiv-participant-lib-list-tabs
          [lists]="view.lists"
          [selected]="view.query.onlyFavorites ? undefined : view.query.filter"
          (action)="viewModel.handle($event)"
        />
      </div>
      <div #page class="page" cdkScrollable>
        <kiv-participant-lib-people-list
          [view]="view"
          [scrollPosition]="viewModel.scrollPosition"
          [scroller]="page"
          (action)="viewModel.handle($event)"
        />
      </div>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
      overflow: hidden;
      background: var(--mv-sheet);
    }

    .top {
      padding: var(--mv-1) 0 var(--mv-2);
    }

    kiv-participant-lib-people-search {
      padding: 0 var(--mv-4) var(--mv-2);
    }

    // A scrolling row extends this far beyond its box, for focus rings.
    kiv-participant-lib-list-tabs {
      margin-right: var(--mv-1);
    }

    .page {
      flex: 1;
      min-height: 0;
      overflow: hidden auto;
    }
  `,
})
export class MobileParticipantListComponent {
  protected readonly viewModel = inject(ParticipantListViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
  }
}

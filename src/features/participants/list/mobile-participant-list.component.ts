/*
 * Connects the view model of the lists with a phone's page and with the header above it. The view
 * model emits a view, which the template and the header read as a signal. Whatever the user does
 * in the search field, tabs, picked hints, list or header goes back through `handle`, and the
 * result arrives as the next view. Tabs and search stay in place, as only the part below them
 * scrolls, and that element is handed to the list as its scroller.
 */
import { CdkScrollable } from '@angular/cdk/scrolling';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { DirectorySearchFieldComponent } from '@ui-kit/directory/directory-search-field.component';
import { PickedHintsComponent } from '@ui-kit/directory/picked-hints.component';
import { ScrollContainerComponent } from '@ui-kit/layout/scroll-container.component';
import { SwitchedOffComponent } from '@ui-kit/list-states/switched-off.component';
import { hintKinds } from '../data/search-hints';
import { ListTabsComponent } from './list-tabs.component';
import { ParticipantListViewModel } from './participant-list.view-model';
import { PeopleListComponent } from './people-list.component';

/** The people of an event on a phone: search and favourites are buttons of the header. */
@Component({
  selector: 'kiv-participant-lib-mobile-participant-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CdkScrollable,
    DirectorySearchFieldComponent,
    ListTabsComponent,
    PeopleListComponent,
    PickedHintsComponent,
    ScrollContainerComponent,
    SwitchedOffComponent,
  ],
  providers: [ParticipantListViewModel],
  template: `
    @if (view()?.isOff) {
      <mv-switched-off [page]="view()!.title" />
    } @else if (view(); as view) {
      <div class="top">
        @if (view.isSearchShown) {
          <mv-directory-search-field
            focusOnCreate
            placeHolder="Search by name, company or keyword"
            i18n-placeHolder="@@participant_lib.list.search"
            [text]="view.query.text"
            [kinds]="hintKinds"
            [hints]="view.hints"
            (textChange)="viewModel.handle({ type: 'DIRECTORY', action: { type: 'NARROW', changes: { text: $event } } })"
            (pick)="viewModel.handle({ type: 'ADD_HINT', hint: $event })"
          />
        }
        <kiv-participant-lib-list-tabs
          [lists]="view.lists"
          [selected]="view.query.onlyFavorites ? undefined : view.query.filter"
          (action)="viewModel.handle($event)"
        />
      </div>
      <div #page class="page" cdkScrollable>
        @if (view.query.hints.length) {
          <kiv-horizontal-scroll-lib-scroll-container>
            <mv-picked-hints
              [hints]="view.query.hints"
              [kinds]="hintKinds"
              (remove)="viewModel.handle({ type: 'REMOVE_HINT', hint: $event })"
            />
          </kiv-horizontal-scroll-lib-scroll-container>
        }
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

    mv-directory-search-field {
      padding: 0 var(--mv-4) var(--mv-2);
    }

    mv-picked-hints {
      flex-wrap: nowrap;
      padding: var(--mv-2) var(--mv-4);
    }

    // A scrolling row extends this far beyond its box, for focus rings.
    kiv-participant-lib-list-tabs,
    kiv-horizontal-scroll-lib-scroll-container {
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
  /**
   * Provided by this component, so each instance of the page has its own view model, and the
   * template and the header share it.
   */
  protected readonly viewModel = inject(ParticipantListViewModel);
  /**
   * Undefined until the view model has emitted for the first time. Until then the template draws
   * nothing, neither the page nor the notice that it is switched off.
   */
  protected readonly view = toSignal(this.viewModel.view);
  /**
   * The template can reach only members of the class, hence the copy of the import.
   */
  protected readonly hintKinds = hintKinds;

  constructor() {
    // Takes functions instead of values: the view is still missing or may change later, and
    // reading the signal inside the function gives the current header each time. The call stands
    // in the constructor, after the fields that both functions use.
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
  }
}

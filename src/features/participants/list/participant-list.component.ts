/*
 * Connects the view model of the lists with a desktop's page. Each view that it emits fills the
 * tabs, the search field, the favourites switch and the list, and their events go back through
 * `handle`, which leads to the next view. The search field is drawn at all times and contains the
 * picked hints too, so `isSearchShown` and `header` of the view are not used here. While the
 * favourites show, no tab is selected, although the query still has a filter. Tools and list
 * scroll together, in the element of the content container.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { CenterContainerComponent } from '@ui-kit/layout/center-container.component';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';
import { DirectorySearchFieldComponent } from '@ui-kit/directory/directory-search-field.component';
import { FavoritesToggleComponent } from '@ui-kit/directory/favorites-toggle.component';
import { SwitchedOffComponent } from '@ui-kit/list-states/switched-off.component';
import { hintKinds } from '../data/search-hints';
import { ListTabsComponent } from './list-tabs.component';
import { ParticipantListViewModel } from './participant-list.view-model';
import { PeopleListComponent } from './people-list.component';

/** The people of an event on a desktop. */
@Component({
  selector: 'kiv-participant-lib-participant-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CenterContainerComponent,
    ContentContainerComponent,
    DirectorySearchFieldComponent,
    FavoritesToggleComponent,
    ListTabsComponent,
    MatButton,
    MatIcon,
    PeopleListComponent,
    SwitchedOffComponent,
  ],
  providers: [ParticipantListViewModel],
  template: `
    @if (view()?.isOff) {
      <mv-switched-off [page]="view()!.title" />
    } @else if (view(); as view) {
      <h1 class="cdk-visually-hidden">{{ view.title }}</h1>
      <layout-lib-content-container #page>
        <layout-lib-center-container>
          <div class="tools">
            <kiv-participant-lib-list-tabs
              [lists]="view.lists"
              [selected]="view.query.onlyFavorites ? undefined : view.query.filter"
              (action)="viewModel.handle($event)"
            />
            <mv-directory-search-field
              placeHolder="Search by name, company or keyword"
              i18n-placeHolder="@@participant_lib.list.search"
              [text]="view.query.text"
              [kinds]="hintKinds"
              [hints]="view.hints"
              [picked]="view.query.hints"
              (textChange)="viewModel.handle({ type: 'DIRECTORY', action: { type: 'NARROW', changes: { text: $event } } })"
              (pick)="viewModel.handle({ type: 'ADD_HINT', hint: $event })"
              (remove)="viewModel.handle({ type: 'REMOVE_HINT', hint: $event })"
            />
            <mv-favorites-toggle
              [isOn]="view.query.onlyFavorites"
              (isOnChange)="viewModel.handle({ type: 'DIRECTORY', action: { type: 'ONLY_FAVORITES', onlyFavorites: $event } })"
            />
            @if (view.download; as download) {
              <button matButton type="button" [attr.aria-busy]="download.inProgress" (click)="viewModel.handle({ type: 'DOWNLOAD' })">
                <mat-icon svgIcon="kiv-download" />
                <ng-container i18n="@@participant_lib.list.export">Export list</ng-container>
              </button>
            }
          </div>
          <kiv-participant-lib-people-list
            [view]="view"
            [scrollPosition]="viewModel.scrollPosition"
            [scroller]="page.element"
            (action)="viewModel.handle($event)"
          />
        </layout-lib-center-container>
      </layout-lib-content-container>
    }
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }

    .tools {
      display: flex;
      flex-wrap: wrap;
      gap: 10px;
      align-items: flex-start;
      padding: var(--mv-5) 0 20px;
    }

    mv-directory-search-field {
      flex: 1 1 320px;
    }

    .tools > button {
      height: 44px;
    }
  `,
})
export class ParticipantListComponent {
  /**
   * Comes from the component's own providers, so it starts with the page and is not shared with
   * another instance. The template passes events to it unchanged where they already have the right
   * type, as those of the tabs and the list do, and wraps plain values such as the search text.
   */
  protected readonly viewModel = inject(ParticipantListViewModel);
  /**
   * One subscription for the whole template, ended by Angular when the component is destroyed. The
   * value is undefined before the first view, which is why the template asks for `view()?.isOff`
   * first and draws nothing if there is no view at all.
   */
  protected readonly view = toSignal(this.viewModel.view);
  /**
   * Makes the imported constant visible to the template, which hands it to the search field.
   */
  protected readonly hintKinds = hintKinds;
}

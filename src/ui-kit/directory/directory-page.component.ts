import { ChangeDetectionStrategy, Component, input, output, viewChild } from '@angular/core';
import { CenterContainerComponent } from '../layout/center-container.component';
import { ContentContainerComponent } from '../layout/content-container.component';
import { SidebarContainerComponent } from '../layout/sidebar-container.component';
import type { DirectoryEvent } from './directory-controls';
import { FavoritesToggleComponent } from './favorites-toggle.component';
import { FilterButtonComponent } from './filter-button.component';
import { FilterPanelComponent } from './filter-panel.component';

/**
 * A directory on a desktop: filters in a column at the left, which a button hides and shows, then the search, and the list below it.
 *
 *     <mv-directory-page #page heading="Products" [isFiltered]="…" [onlyFavorites]="…" (action)="…">
 *       <app-filters filters />
 *       <mv-directory-search-field tools … />
 *       <mv-directory-list [scroller]="page.scroller" … />
 *     </mv-directory-page>
 */
@Component({
  selector: 'mv-directory-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CenterContainerComponent,
    ContentContainerComponent,
    FavoritesToggleComponent,
    FilterButtonComponent,
    FilterPanelComponent,
    SidebarContainerComponent,
  ],
  template: `
    <h1 class="cdk-visually-hidden">{{ heading() }}</h1>
    <layout-lib-content-container>
      <layout-lib-sidebar-container #sidebar aria-label="Filters" i18n-aria-label="@@lecture_list_lib.program_filter.title">
        <mv-filter-panel
          [isFiltered]="isFiltered()"
          [showCloseButton]="sidebar.isOverlay()"
          (clear)="action.emit({ type: 'RESET_FILTERS' })"
          (closed)="sidebar.toggle()"
        >
          <ng-content select="[filters]" />
        </mv-filter-panel>
      </layout-lib-sidebar-container>
      <layout-lib-center-container>
        <div class="tools">
          <mv-filter-button [(isOpen)]="sidebar.isOpen" [isFiltered]="isFiltered()" />
          <ng-content select="[tools]" />
          <mv-favorites-toggle [isOn]="onlyFavorites()" (isOnChange)="action.emit({ type: 'ONLY_FAVORITES', onlyFavorites: $event })" />
        </div>
        <ng-content />
      </layout-lib-center-container>
    </layout-lib-content-container>
  `,
  styleUrl: './directory-page.component.scss',
})
export class DirectoryPageComponent {
  readonly heading = input.required<string>();
  readonly isFiltered = input.required<boolean>();
  readonly onlyFavorites = input.required<boolean>();
  readonly action = output<DirectoryEvent>();

  private readonly page = viewChild.required(ContentContainerComponent);

  /** The element that scrolls. */
  get scroller(): HTMLElement {
    return this.page().element;
  }
}

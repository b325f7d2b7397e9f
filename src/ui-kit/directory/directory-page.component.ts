import { ChangeDetectionStrategy, Component, input, output, viewChild } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { CenterContainerComponent } from '../layout/center-container.component';
import { ContentContainerComponent } from '../layout/content-container.component';
import { SidebarContainerComponent } from '../layout/sidebar-container.component';
import { SlideToggleModule } from '../material/slide-toggle';
import { FilterPanelComponent } from './filter-panel.component';

/**
 * A directory on a desktop: filters in a column at the left, which a button hides and shows, then the search, and the list below it.
 *
 *     <mv-directory-page #page heading="Products" [isFiltered]="…" [onlyFavorites]="…" (clear)="…" (onlyFavoritesChange)="…">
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
    FilterPanelComponent,
    MatIcon,
    MatIconButton,
    SidebarContainerComponent,
    SlideToggleModule,
  ],
  template: `
    <h1 class="cdk-visually-hidden">{{ heading() }}</h1>
    <layout-lib-content-container>
      <layout-lib-sidebar-container #sidebar aria-label="Filters" i18n-aria-label="@@lecture_list_lib.program_filter.title">
        <mv-filter-panel
          [isFiltered]="isFiltered()"
          [showCloseButton]="sidebar.isOverlay()"
          (clear)="clear.emit()"
          (closed)="sidebar.toggle()"
        >
          <ng-content select="[filters]" />
        </mv-filter-panel>
      </layout-lib-sidebar-container>
      <layout-lib-center-container>
        <div class="tools">
          <button
            matIconButton
            type="button"
            aria-label="Filters"
            i18n-aria-label="@@mobile_lib.button.filter"
            [attr.aria-expanded]="sidebar.isOpen()"
            [class.has-dot]="isFiltered()"
            (click)="sidebar.toggle()"
          >
            <mat-icon svgIcon="kiv-filter" />
          </button>
          <ng-content select="[tools]" />
          <mat-slide-toggle labelPosition="before" [checked]="onlyFavorites()" (change)="onlyFavoritesChange.emit($event.checked)">
            <span class="favorites">
              <mat-icon [svgIcon]="onlyFavorites() ? 'kiv-star-favorite-filled' : 'kiv-star-favorite'" />
              <ng-container i18n="@@program_lib.list.favorites">Favourites</ng-container>
            </span>
          </mat-slide-toggle>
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
  readonly clear = output();
  readonly onlyFavoritesChange = output<boolean>();

  private readonly page = viewChild.required(ContentContainerComponent);

  /** The element that scrolls. */
  get scroller(): HTMLElement {
    return this.page().element;
  }
}

/*
 * Lays out a directory as a fixed tool area above a scrolling region, with the filters projected
 * into a drawer. The component keeps no state of its own: it is told whether the drawer is open
 * and whether filters are set, and it reports wishes as directory events. The owner has to apply
 * these events and pass the new values back in.
 */
import { CdkScrollable } from '@angular/cdk/scrolling';
import { ChangeDetectionStrategy, Component, type ElementRef, input, output, viewChild } from '@angular/core';
import type { DirectoryEvent } from '@ui-kit/directory/directory-controls';
import { FilterPanelComponent } from '@ui-kit/directory/filter-panel.component';
import { PortalDrawerComponent } from './portal-drawer.component';

/**
 * A directory on a phone: filters in a drawer, then the search, and the list below it, which scrolls. On desktops, `mv-directory-page`.
 *
 *     <mobile-lib-directory-page #page [isFiltered]="…" [isDrawerOpen]="…" (action)="…">
 *       <app-filters filters />
 *       <mv-directory-search-field tools … />
 *       <mv-directory-list [scroller]="page.scroller" … />
 *     </mobile-lib-directory-page>
 */
@Component({
  selector: 'mobile-lib-directory-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CdkScrollable, FilterPanelComponent, PortalDrawerComponent],
  template: `
    <mobile-lib-portal-drawer
      label="Filters"
      i18n-label="@@lecture_list_lib.program_filter.title"
      [isOpen]="isDrawerOpen()"
      (closed)="close()"
    >
      <mv-filter-panel showCloseButton [isFiltered]="isFiltered()" (clear)="action.emit({ type: 'RESET_FILTERS' })" (closed)="close()">
        <ng-content select="[filters]" />
      </mv-filter-panel>
    </mobile-lib-portal-drawer>
    <div class="tools"><ng-content select="[tools]" /></div>
    <div #page class="page" cdkScrollable><ng-content /></div>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
      overflow: hidden;
      background: var(--mv-sheet);
    }

    .tools ::ng-deep > mv-directory-search-field {
      padding: var(--mv-1) var(--mv-4) var(--mv-2);
    }

    .page {
      flex: 1;
      min-height: 0;
      overflow: hidden auto;
    }
  `,
})
export class MobileDirectoryPageComponent {
  readonly isFiltered = input.required<boolean>();
  /**
   * Stays as the owner sets it. If the owner ignored the event from `close()`, the drawer would be
   * told to remain open.
   */
  readonly isDrawerOpen = input.required<boolean>();
  /**
   * Carries just two kinds of event from here: a reset of the filters, which does not ask to close
   * the drawer, and the closing itself.
   */
  readonly action = output<DirectoryEvent>();

  private readonly page = viewChild.required<ElementRef<HTMLElement>>('page');

  /** The element that scrolls. */
  get scroller(): HTMLElement {
    // The host hides its overflow, so a list that watched the host or the window would see no
    // scrolling. Throws if it is read before this component's view has been created.
    return this.page().nativeElement;
  }

  /**
   * Shared by the drawer and the close button of the panel within it, so both ways out lead to the
   * same event.
   */
  protected close(): void {
    this.action.emit({ type: 'SHOW_DRAWER', isOpen: false });
  }
}

/*
 * Shows two ways to handle a row that is wider than its place: moving what does not fit into a
 * menu, and scrolling sideways. In the first, the container reports the pages it had to hide, a
 * signal keeps them, and the menu behind the ellipsis lists them. In the second, the same scroll
 * container is shown once with many tickets and once with a single one. The names serve as data,
 * label and key alike.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MenuModule } from '@ui-kit/material/menu';
import { OverflowContainerComponent, OverflowEllipsisDirective, OverflowItemDirective } from '@ui-kit/layout/overflow-container.component';
import { ScrollContainerComponent } from '@ui-kit/layout/scroll-container.component';
import { SampleComponent } from './sample.component';

/**
 * The frame starts at 520 pixels, or less in a narrow window, and can be dragged wider or
 * narrower. Its hidden overflow is needed for that, since CSS ignores resize on a box whose
 * overflow is visible.
 */
@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    MatButton,
    MatIcon,
    MatIconButton,
    MenuModule,
    OverflowContainerComponent,
    OverflowEllipsisDirective,
    OverflowItemDirective,
    SampleComponent,
    ScrollContainerComponent,
  ],
  template: `
    <mv-sample caption="What has no room goes behind the ellipsis: pull the corner at the right. Settings stay at the far end">
      <div class="resizable">
        <kiv-overflow-layout-lib-overflow-container
          [items]="pages"
          [trackBy]="keyOfPage"
          [gapAfter]="pages[5]"
          (overflowHidden)="hidden.set($event)"
        >
          <button *kivOverflowLayoutLibItem="let page" matButton>{{ page }}</button>
          <button *kivOverflowLayoutLibEllipsis matIconButton aria-label="More pages" [matMenuTriggerFor]="menu">
            <mat-icon svgIcon="kiv-more-horiz" />
          </button>
        </kiv-overflow-layout-lib-overflow-container>
        <mat-menu #menu="matMenu">
          @for (page of hidden(); track page) {
            <button mat-menu-item>{{ page }}</button>
          }
        </mat-menu>
      </div>
    </mv-sample>
    <mv-sample caption="Scrolls sideways; hold an arrow to go on">
      <kiv-horizontal-scroll-lib-scroll-container [contentGap]="10">
        @for (ticket of tickets; track ticket) {
          <button class="ticket" type="button">
            <strong>{{ ticket }}</strong>
            10 – 12 Mar 2026
          </button>
        }
      </kiv-horizontal-scroll-lib-scroll-container>
    </mv-sample>
    <mv-sample caption="All has room: no arrows">
      <kiv-horizontal-scroll-lib-scroll-container [contentGap]="10">
        <button class="ticket" type="button"><strong>Day ticket</strong>10 Mar 2026</button>
      </kiv-horizontal-scroll-lib-scroll-container>
    </mv-sample>
  `,
  styles: `
    .resizable {
      box-sizing: border-box;
      width: 520px;
      max-width: 100%;
      padding: var(--mv-2);
      overflow: hidden;
      border: 1px solid var(--mv-line);
      border-radius: var(--mv-r-m);
      resize: horizontal;
    }

    .ticket {
      display: grid;
      gap: var(--mv-1);
      width: 190px;
      padding: var(--mv-4);
      border: 1px solid var(--mv-line);
      border-radius: var(--mv-r-l);
      background: var(--mv-sheet);
      color: var(--mv-muted);
      font: var(--mv-body-s);
      text-align: start;
    }

    strong {
      color: var(--mv-ink);
      font: var(--mv-title-s);
    }
  `,
})
export class RowsSection {
  /**
   * The template refers to the sixth entry, "Posts", by its index as the page after which the gap
   * comes, so that "Settings" stands apart. Whoever adds or moves a page must adapt that index.
   * The names must be unique, since they are also the keys.
   */
  protected readonly pages = ['Programme', 'Participants', 'Exhibitors', 'Sponsors', 'Products', 'Posts', 'Settings'];
  /**
   * Filled by the container's event alone. It starts empty, so the menu has no entries until the
   * container has reported what it hides.
   */
  protected readonly hidden = signal<readonly string[]>([]);
  /**
   * An arrow function in a field, so that it can be handed over as an input and keeps one identity
   * between checks.
   */
  protected readonly keyOfPage = (page: string): string => page;

  /**
   * Eight cards with a width of 190 pixels take 1520 before any gaps, which is more than many
   * windows offer; a much shorter list might fit and leave nothing to scroll. The loop tracks by
   * the text, so no ticket may appear twice.
   */
  protected readonly tickets = ['Day ticket', 'Conference pass', 'Exhibitor', 'Speaker', 'Press', 'Student', 'Evening only', 'Online'];
}

import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';

/**
 * The frame of a directory's filters. It stands in a `layout-lib-sidebar-container` on desktops and in a `mobile-lib-portal-drawer` on
 * phones. A filter takes effect at once.
 *
 *     <mv-filter-panel [isFiltered]="…" [showCloseButton]="sidebar.isOverlay()" (clear)="…" (closed)="sidebar.toggle()">…</mv-filter-panel>
 */
@Component({
  selector: 'mv-filter-panel',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon],
  template: `
    <div class="head">
      <h2 i18n="@@lecture_list_lib.program_filter.title">Filters</h2>
      <button
        matButton
        type="button"
        disabledInteractive
        [disabled]="!isFiltered()"
        (click)="clear.emit()"
        i18n="@@lecture_list_lib.program_filter.reset"
      >
        Reset
      </button>
    </div>
    <ng-content />
    @if (showCloseButton()) {
      <div class="foot">
        <button matButton="filled" type="button" (click)="closed.emit()">
          <mat-icon svgIcon="kiv-check" />
          {{ closeLabel() }}
        </button>
      </div>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex: 1 0 auto;
      flex-direction: column;
    }

    :host-context(.is-phone) {
      padding: var(--mv-2) var(--mv-4) 0;
    }

    .head {
      display: flex;
      align-items: center;
      justify-content: space-between;
      margin: 0 -8px var(--mv-2) 0;
    }

    h2 {
      color: var(--mv-ink);
      font: var(--mv-title-m);
    }

    .foot {
      position: sticky;
      bottom: calc(-1 * var(--mv-5)); // covers the padding of its column
      z-index: 1;
      display: grid;
      margin-block: auto calc(-1 * var(--mv-5));
      padding: var(--mv-3) 0;
      border-top: 1px solid var(--mv-line);
      background: var(--mv-page);

      button {
        min-height: 44px;
      }
    }

    :host-context(.is-phone) .foot {
      bottom: 0;
      margin-bottom: 0;
      background: var(--mv-raised);
    }
  `,
})
export class FilterPanelComponent {
  /** Something can be reset. */
  readonly isFiltered = input.required<boolean>();
  /** For a panel that lies over the list. */
  readonly showCloseButton = input(false, { transform: booleanAttribute });
  readonly closeLabel = input($localize`:@@directory.filters.show:Show results`);
  readonly clear = output();
  readonly closed = output();
}

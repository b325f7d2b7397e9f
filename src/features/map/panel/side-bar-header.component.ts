/*
 * Draws a close button and the name, and for an exhibitor also the buttons to edit it, to open its
 * page and to change the favorite. It keeps no state of its own: a press becomes a
 * `MapPanelEvent`, and a changed panel comes back as a new `view`. The exhibitor's buttons need a
 * name, so only closing is possible while it is empty. The favorite button also needs a defined
 * `isFavorite`: false still shows it, undefined leaves it out.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { FavoriteButtonComponent } from '@ui-kit/controls/favorite-button.component';
import type { MapPanelEvent, MapPanelView } from './map-panel-view';

/** Says whom the panel shows, with what the user can do with it. */
@Component({
  selector: 'kiv-map-lib-side-bar-header',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FavoriteButtonComponent, MatIcon, MatIconButton],
  template: `
    @let panel = view();
    <button
      matIconButton
      type="button"
      title="Close"
      i18n-title="@@common_lib.dialog_actions.close"
      (click)="action.emit({ type: 'CLOSE' })"
    >
      <mat-icon svgIcon="kiv-close" />
    </button>
    <h2 [title]="panel.name">{{ panel.name }}</h2>
    @if (panel.name && panel.entity.entityType === 'VENDOR') {
      @let orgVendorId = panel.entity.orgVendorId;
      @if (panel.isEditable) {
        <button
          matIconButton
          type="button"
          title="Edit exhibitor"
          i18n-title="@@map_lib.panel.edit"
          (click)="action.emit({ type: 'EDIT', orgVendorId })"
        >
          <mat-icon svgIcon="kiv-edit" />
        </button>
      }
      <button
        matIconButton
        type="button"
        title="Open the page of the exhibitor"
        i18n-title="@@map_lib.panel.detail"
        (click)="action.emit({ type: 'DETAIL', orgVendorId })"
      >
        <mat-icon svgIcon="kiv-arrow-right" />
      </button>
      @if (panel.isFavorite !== undefined) {
        <mv-favorite-button
          [name]="panel.name"
          [isFavorite]="panel.isFavorite"
          (isFavoriteChange)="action.emit({ type: 'FAVORITE', orgVendorId, isFavorite: $event })"
        />
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      flex: none;
      min-height: 48px;
      padding: var(--mv-1);
    }

    h2 {
      flex: 1;
      min-width: 0;
      margin-inline: var(--mv-1);
      overflow: hidden;
      color: var(--mv-ink);
      font: var(--mv-title-s);
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
})
export class SideBarHeaderComponent {
  /**
   * With an empty `name` the heading stays in place and fills the row. A long name is cut with an
   * ellipsis, and the title has all of it.
   */
  readonly view = input.required<MapPanelView>();
  /**
   * Events other than `CLOSE` carry the exhibitor's id, so the receiver need not look at the view.
   */
  readonly action = output<MapPanelEvent>();
}

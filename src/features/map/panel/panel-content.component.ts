import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { VendorSidebarComponent } from '@features/exhibitors/shared/profile/vendor-sidebar.component';
import { ProgramSidebarComponent } from '@features/programme/shared/sidebar/program-sidebar.component';
import type { MapEntity } from '@navigation/states/map-route';

/** The profile of an exhibitor, or the sessions in a room. */
@Component({
  selector: 'mv-map-panel-content',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ProgramSidebarComponent, VendorSidebarComponent],
  template: `
    @let shown = entity();
    @if (shown.entityType === 'ROOM') {
      <kiv-program-lib-program-sidebar [orgId]="shown.orgRoomId.orgId" [orgRoomId]="shown.orgRoomId" [isBackButtonVisible]="false" />
    } @else {
      <!-- Another exhibitor shows from its top. -->
      @for (orgVendorId of [shown.orgVendorId]; track orgVendorId) {
        <kiv-vendor-detail-lib-vendor-sidebar [orgVendorId]="orgVendorId" (placeClick)="placeClick.emit()" />
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex: 1;
      flex-direction: column;
      min-height: 0;
    }

    kiv-vendor-detail-lib-vendor-sidebar {
      flex: 1;
      box-sizing: border-box;
      min-height: 0;
      padding-bottom: var(--video-room, 0);
      overflow: hidden auto;
      overscroll-behavior: contain;
    }
  `,
})
export class PanelContentComponent {
  readonly entity = input.required<MapEntity>();
  /** The map is about to show a place of the exhibitor. */
  readonly placeClick = output();
}

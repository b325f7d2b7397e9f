import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { VendorSidebarComponent } from '@features/exhibitors/shared/profile/vendor-sidebar.component';
import { ProgramSidebarComponent } from '@features/programme/shared/sidebar/program-sidebar.component';
import { ScreenVisits } from '@navigation/history/screen-visits.service';
import { entityId, type MapEntity } from '@navigation/states/map-route';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';

/** The profile of an exhibitor, or the sessions in a room. */
@Component({
  selector: 'mv-map-panel-content',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ProgramSidebarComponent, ScrollRestoreDirective, VendorSidebarComponent],
  template: `
    @let shown = entity();
    @if (shown.entityType === 'ROOM') {
      <kiv-program-lib-program-sidebar [orgId]="shown.orgRoomId.orgId" [orgRoomId]="shown.orgRoomId" [isBackButtonVisible]="false" />
    } @else {
      <!-- Another exhibitor shows from its top. -->
      @for (orgVendorId of [shown.orgVendorId]; track orgVendorId) {
        <kiv-vendor-detail-lib-vendor-sidebar [kivScrollRestore]="place()" [orgVendorId]="orgVendorId" (placeClick)="placeClick.emit()" />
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

  private readonly visits = inject(ScreenVisits);
  /**
   * The key for `kivScrollRestore`. It joins what `start()` returns with the id of the entity, so
   * exhibitors seen after the same start do not share a scroll position.
   */
  protected readonly place = computed(() => this.visits.start() + entityId(this.entity()));
}

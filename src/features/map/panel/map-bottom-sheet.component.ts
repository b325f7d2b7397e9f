import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output, signal } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { VendorLogoComponent } from '@features/exhibitors/shared/profile/vendor-logo.component';
import { HighlightLecturesComponent } from '@features/programme/shared/highlights/highlight-lectures.component';
import { FavoriteButtonComponent } from '@ui-kit/controls/favorite-button.component';
import type { MapPanelEvent, MapPanelView } from './map-panel-view';
import { PanelContentComponent } from './panel-content.component';
import { SideBarHeaderComponent } from './side-bar-header.component';
import { swipeOf } from './swipe-of';

/** In pixels. A press that moves less is a tap. */
const TAP = 8;

/**
 * The panel at the lower edge of the map, on phones. A swipe up or a tap on its handle expands it, and a swipe down closes it. Its content,
 * such as the floor switcher, rides on the sheet. Without a view only that shows.
 */
@Component({
  selector: 'kiv-map-lib-bottom-sheet',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    FavoriteButtonComponent,
    HighlightLecturesComponent,
    MatIcon,
    PanelContentComponent,
    SideBarHeaderComponent,
    VendorLogoComponent,
  ],
  templateUrl: './map-bottom-sheet.component.html',
  styleUrl: './map-bottom-sheet.component.scss',
})
export class MapBottomSheetComponent {
  readonly view = input.required<MapPanelView | undefined>();
  readonly action = output<MapPanelEvent>();

  private readonly shown = computed(() => {
    const entity = this.view()?.entity;
    return entity?.entityType === 'ROOM' ? entity.orgRoomId : entity?.orgVendorId;
  });
  protected readonly isExpanded = linkedSignal({ source: this.shown, computation: () => false });
  /** How far the finger has moved the sheet. */
  protected readonly offset = linkedSignal({ source: this.shown, computation: () => 0 });
  protected readonly isDragged = signal(false);
  private start?: PointerEvent;

  protected grab(event: PointerEvent): void {
    if (event.isPrimary && !event.button) this.start = event;
  }

  protected drag({ currentTarget, pointerId, clientY }: PointerEvent): void {
    if (!this.start) return;
    const moved = clientY - this.start.clientY;
    if (!this.isDragged() && Math.abs(moved) < TAP) return;
    this.isDragged.set(true);
    (currentTarget as Element).setPointerCapture(pointerId); // also keeps a button below the finger from being clicked
    this.offset.set(this.isExpanded() ? Math.max(0, moved) : moved);
  }

  protected release(event: PointerEvent): void {
    const swipe = this.isDragged() && this.start ? swipeOf(this.start, event) : undefined;
    const isTap = !this.isDragged() && !(event.target as Element).closest('button');
    this.cancel();
    if (swipe === 'UP' || isTap) this.isExpanded.set(true);
    if (swipe === 'DOWN') this.action.emit({ type: 'CLOSE' });
  }

  protected cancel(): void {
    this.start = undefined;
    this.isDragged.set(false);
    this.offset.set(0);
  }
}

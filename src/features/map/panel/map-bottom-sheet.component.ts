import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  InjectionToken,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { BackService } from '@core/leaving/back.service';
import { VendorLogoComponent } from '@features/exhibitors/shared/profile/vendor-logo.component';
import { HighlightLecturesComponent } from '@features/programme/shared/highlights/highlight-lectures.component';
import { HistoryService } from '@navigation/history/history.service';
import { entityId } from '@navigation/states/map-route';
import { FavoriteButtonComponent } from '@ui-kit/controls/favorite-button.component';
import { fromEvent, merge, take, takeUntil } from 'rxjs';
import type { MapPanelEvent, MapPanelView } from './map-panel-view';
import { PanelContentComponent } from './panel-content.component';
import { SideBarHeaderComponent } from './side-bar-header.component';
import { swipeOf } from './swipe-of';

/** In pixels. A press that moves less is a tap. */
const TAP = 8;

/** What shows of the sheet until it is expanded: its handle, also the name, or also the next sessions of a room. */
export type FoldedSheet = 'HANDLE' | 'NAME' | 'SESSIONS';

/** What the user has left expanded: who comes back to it finds it so. */
const EXPANDED = new InjectionToken('expanded on the map', { factory: () => new Set<ReturnType<typeof entityId>>() });

/**
 * The panel at the lower edge of the map, on phones. A swipe up or a tap on its handle expands it, Back folds it, and a swipe down closes it. Its
 * content, such as the floor switcher, stands above the sheet. Without a view only that shows.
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
  readonly folded = input.required<FoldedSheet>();
  readonly action = output<MapPanelEvent>();

  private readonly history = inject(HistoryService);
  private readonly expanded = inject(EXPANDED);
  private readonly shown = computed(() => entityId(this.view()?.entity));
  protected readonly isExpanded = linkedSignal({
    source: this.shown,
    computation: (id) => this.history.hasReturned && this.expanded.has(id),
  });
  /** How far the finger has moved the sheet. */
  protected readonly offset = linkedSignal({ source: this.shown, computation: () => 0 });
  protected readonly isDragged = signal(false);
  private readonly destroyRef = inject(DestroyRef);

  constructor() {
    const back = inject(BackService);
    effect((onCleanup) => {
      if (this.isExpanded()) onCleanup(back.closes(() => this.expand(false)));
    });
  }

  protected expand(isExpanded: boolean): void {
    this.isExpanded.set(isExpanded);
    this.expanded[isExpanded ? 'add' : 'delete'](this.shown());
  }

  /** Follows the finger, or the mouse, which can be beside the sheet before its first move is reported. */
  protected grab(start: PointerEvent): void {
    if (!start.isPrimary || start.button) return;
    const grip = start.currentTarget as Element;
    const end = merge(pointer('pointerup'), pointer('pointercancel')).pipe(take(1), takeUntilDestroyed(this.destroyRef));
    pointer('pointermove')
      .pipe(takeUntil(end))
      .subscribe((move) => this.drag(grip, start, move));
    end.subscribe((event) => this.release(start, event));
  }

  private drag(grip: Element, start: PointerEvent, { clientY, pointerId }: PointerEvent): void {
    const moved = clientY - start.clientY;
    if (!this.isDragged() && Math.abs(moved) < TAP) return;
    grip.setPointerCapture(pointerId); // keeps a button below the pointer from being clicked
    this.isDragged.set(true);
    this.offset.set(this.isExpanded() ? Math.max(0, moved) : moved);
  }

  private release(start: PointerEvent, end: PointerEvent): void {
    const isDone = end.type === 'pointerup';
    const isTap = isDone && !this.isDragged() && !(start.target as Element).closest('button');
    const swipe = isDone && this.isDragged() ? swipeOf(start, end) : undefined;
    this.isDragged.set(false);
    this.offset.set(0);
    if (isTap || swipe === 'UP') this.expand(true);
    if (swipe === 'DOWN') this.action.emit({ type: 'CLOSE' });
  }
}

const pointer = (type: 'pointermove' | 'pointerup' | 'pointercancel') => fromEvent<PointerEvent>(document, type);

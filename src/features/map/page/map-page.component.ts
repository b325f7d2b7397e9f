/*
 * Connects the map page's template with its view model. The view arrives as a signal that is
 * undefined until the first value, and the sheet's folded height and the map's padding are
 * computed from it together with the measured height of the page. Events go the other way, through
 * the view model's handle method.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { contentSize } from '@ui-kit/layout/content-size';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { switchedOffText } from '@ui-kit/list-states/switched-off.component';
import type { MapPadding } from '../map-data';
import { type FoldedSheet, MapBottomSheetComponent } from '../panel/map-bottom-sheet.component';
import { MapDrawerComponent } from '../panel/map-drawer.component';
import { MapSearchComponent } from '../search/map-search.component';
import { FloorSwitcherComponent } from './floor-switcher.component';
import { MapCanvasComponent } from './map-canvas.component';
import { MapPageViewModel, placesLabel } from './map-page.view-model';

/** How much of the map the sheet covers, in pixels. */
const covered: Record<FoldedSheet, number> = { HANDLE: 24, NAME: 110, SESSIONS: 280 };

/** The event's map, on both devices. */
@Component({
  selector: 'kiv-map-lib-map-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    EmptyStateComponent,
    FloorSwitcherComponent,
    LoadErrorComponent,
    MapBottomSheetComponent,
    MapCanvasComponent,
    MapDrawerComponent,
    MapSearchComponent,
    MatButton,
    MatIcon,
    MatIconButton,
    NgTemplateOutlet,
  ],
  providers: [MapPageViewModel],
  templateUrl: './map-page.component.html',
  styleUrl: './map-page.component.scss',
})
export class MapPageComponent {
  protected readonly viewModel = inject(MapPageViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly isPhone = this.viewModel.isPhone;
  protected readonly placesLabel = placesLabel;
  protected readonly switchedOffText = switchedOffText;
  /** What the panel shows, for those who do not see it open. */
  protected readonly found = computed(() => {
    const { name, place } = this.view()?.panel ?? {};
    return [name, place].filter(Boolean).join(', ');
  });
  /**
   * Infinity until the page is measured, so that no height limit applies before then.
   */
  private readonly height = signal(Infinity);
  /** Leaves at least a hundred pixels of the map. In a low window, the search says what the sheet is about, and closes it. */
  protected readonly folded = computed<FoldedSheet>(() => {
    // With the 64 pixels of the search, NAME leaves 352 - 64 - 110 = 178 pixels of map at this
    // limit.
    if (this.height() < 352) return 'HANDLE';
    // At 500 pixels, SESSIONS leaves 500 - 64 - 280 = 156. Only a room gets that height; without a
    // panel the result is NAME, which padding then ignores.
    return this.height() < 500 || this.view()?.panel?.entity.entityType !== 'ROOM' ? 'NAME' : 'SESSIONS';
  });
  /** What the search and the panel cover. */
  protected readonly padding = computed<MapPadding>(
    () => {
      const panel = this.view()?.panel;
      // The drawer is beside the map here, so nothing is covered at the top or bottom.
      if (!this.isPhone) return { left: panel ? 410 : 0 };
      return { top: 64, bottom: panel ? covered[this.folded()] : 0 };
    },
    { equal: (a, b) => a.left === b.left && a.bottom === b.bottom },
  );

  constructor() {
    const { nativeElement: page } = inject<ElementRef<HTMLElement>>(ElementRef);
    // Must run in the constructor, since takeUntilDestroyed without an argument needs the
    // injection context.
    contentSize(page)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.height.set(page.clientHeight));
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
  }
}

import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import type { MapPadding } from '../map-data';
import { MapBottomSheetComponent } from '../panel/map-bottom-sheet.component';
import { MapDrawerComponent } from '../panel/map-drawer.component';
import { MapSearchComponent } from '../search/map-search.component';
import { FloorSwitcherComponent } from './floor-switcher.component';
import { MapCanvasComponent } from './map-canvas.component';
import { MapPageViewModel, placesLabel } from './map-page.view-model';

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
  /** What the panel shows, for those who do not see it open. */
  protected readonly found = computed(() => {
    const { name, place } = this.view()?.panel ?? {};
    return [name, place].filter(Boolean).join(', ');
  });
  /** What the search and the panel cover. */
  protected readonly padding = computed<MapPadding>(
    () => {
      const panel = this.view()?.panel;
      if (!this.isPhone) return { left: panel ? 410 : 0 };
      const sheet = panel?.entity.entityType === 'ROOM' ? 280 : 110; // with a room's next sessions
      return { top: 64, bottom: panel ? sheet : 0 };
    },
    { equal: (a, b) => a.left === b.left && a.bottom === b.bottom },
  );

  constructor() {
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
  }
}

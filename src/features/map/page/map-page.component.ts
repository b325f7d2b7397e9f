import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { MapCanvasComponent } from './map-canvas.component';
import { MapPageViewModel } from './map-page.view-model';

/** The event's map, on both devices. */
@Component({
  selector: 'kiv-map-lib-map-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmptyStateComponent, LoadErrorComponent, MapCanvasComponent, MatIcon, MatIconButton],
  providers: [MapPageViewModel],
  templateUrl: './map-page.component.html',
  styleUrl: './map-page.component.scss',
})
export class MapPageComponent {
  protected readonly viewModel = inject(MapPageViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly isPhone = this.viewModel.isPhone;

  constructor() {
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
  }
}

import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { MapData, MapRendererEvent } from '../map-data';
import type { MapPadding } from '../picture/picture-map-renderer.component';

/** Draws a geographic layer with its features, and the user's position. */
@Component({
  selector: 'kiv-map-render-gl-lib-vector-map-renderer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class VectorMapRendererComponent {
  readonly data = input.required<MapData>();
  readonly padding = input<MapPadding>({});
  readonly mapEvent = output<MapRendererEvent>();
}

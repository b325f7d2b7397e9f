import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { MapData, MapRendererEvent } from '../map-data';

/** The pixels along each edge of the map that panels cover. What the camera moves to stays clear of them. */
export interface MapPadding {
  readonly top?: number;
  readonly right?: number;
  readonly bottom?: number;
  readonly left?: number;
}

/** Draws a layer that is the picture of a plan, with its features. */
@Component({
  selector: 'kiv-map-renderer-picture-lib-picture-map-renderer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class PictureMapRendererComponent {
  readonly data = input.required<MapData>();
  readonly padding = input<MapPadding>({});
  readonly mapEvent = output<MapRendererEvent>();
}

/*
 * Connects a PictureMap, which knows nothing of Angular, to signals and outputs. New data or
 * padding flows down through one effect into show, while events and the rotation come back through
 * callbacks. The buttons act on the map directly.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  effect,
  type ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { type MapControl, MapControlsComponent } from '../controls/map-controls.component';
import type { MapData, MapPadding, MapRendererEvent } from '../map-data';
import { PictureMap } from './picture-map';

/** Draws a layer that is the picture of a plan, with its features. */
@Component({
  selector: 'kiv-map-renderer-picture-lib-picture-map-renderer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MapControlsComponent],
  template: `
    <div #canvas class="canvas" role="application" tabindex="0" [attr.aria-label]="data().layer.name || mapName"></div>
    <mv-map-controls [rotation]="rotation()" (action)="move($event)" />
  `,
  styleUrl: './picture-map-renderer.component.scss',
})
export class PictureMapRendererComponent {
  readonly data = input.required<MapData>();
  readonly padding = input<MapPadding>({});
  readonly mapEvent = output<MapRendererEvent>();

  protected readonly mapName = $localize`:@@map_lib.map:Map`;
  /** In degrees. */
  protected readonly rotation = signal(0);
  private readonly canvas = viewChild.required<ElementRef<HTMLElement>>('canvas');
  private map?: PictureMap;

  constructor() {
    effect(() => {
      // The map needs the rendered element, so the first run of the effect makes it and later runs
      // reuse it. Reading both inputs here makes a change of either one run show again.
      this.map ??= new PictureMap(this.canvas().nativeElement, {
        send: (event) => this.mapEvent.emit(event),
        turned: (radians) => this.rotation.set((radians * 180) / Math.PI),
      });
      this.map.show(this.data(), this.padding());
    });
    // There is no map yet if the component is destroyed before the effect has run.
    inject(DestroyRef).onDestroy(() => this.map?.close());
  }

  protected move(action: MapControl): void {
    // Whatever is neither NORTH nor ZOOM_IN zooms out by one level.
    if (action === 'NORTH') this.map?.turnNorth();
    else this.map?.zoomBy(action === 'ZOOM_IN' ? 1 : -1);
  }
}

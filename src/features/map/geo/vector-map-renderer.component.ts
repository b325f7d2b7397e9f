/*
 * Puts a VectorMap into an Angular component. The map is built after the first render, because it
 * needs the elements of the template; from then on an effect hands it the data and the padding
 * whenever they change. What happens on the map leaves through `mapEvent`, and so do failures, as
 * a FAILED event with a text for the user. The map is removed together with the component.
 */
import {
  afterNextRender,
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
import { ConfigService } from '@core/config/config.service';
import { DebugSwitches } from '@core/config/debug-switches';
import { servedVersion } from '@core/lazy-load/missing-code';
import { log } from '@core/log/logger';
import { ERROR_NOTIFICATION } from '@core/requests/interceptors';
import { MapControlsComponent } from '../controls/map-controls.component';
import type { MapData, MapPadding, MapRendererEvent } from '../map-data';
import { VectorMap } from './vector-map';

/** Draws a geographic layer with its features, and the user's position. It brings a large library: load it with `import()`. */
@Component({
  selector: 'kiv-map-render-gl-lib-vector-map-renderer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MapControlsComponent],
  templateUrl: './vector-map-renderer.component.html',
  styleUrl: './vector-map-renderer.component.scss',
})
export class VectorMapRendererComponent {
  readonly data = input.required<MapData>();
  readonly padding = input<MapPadding>({});
  readonly mapEvent = output<MapRendererEvent>();

  protected readonly rotation = signal(0);
  /**
   * Stays undefined if the map cannot be built, so whoever reads it has to allow for that.
   */
  protected readonly map = signal<VectorMap | undefined>(undefined);
  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');
  private readonly position = viewChild.required<ElementRef<HTMLElement>>('position');
  private readonly orgLogo = viewChild.required<ElementRef<HTMLElement>>('orgLogo');
  private readonly config = inject(ConfigService);
  private readonly errors = inject(ERROR_NOTIFICATION);
  private readonly isDebug = inject(DebugSwitches).mapDebug.value;

  constructor() {
    afterNextRender(() => this.start());
    // Setting `map` in `start()` triggers the first drawing. Before that, the data and the padding
    // are not even read.
    effect(() => this.map()?.draw(this.data(), this.padding()));
    inject(DestroyRef).onDestroy(() => this.map()?.remove());
  }

  private start(): void {
    const container = this.container().nativeElement;
    try {
      const map = new VectorMap({
        container,
        name: this.data().layer.name || $localize`:@@map_lib.map:Map`,
        style: { url: this.config.mapStyle, token: this.config.mapToken },
        color: rgbOf(getComputedStyle(container).color),
        position: this.position().nativeElement,
        orgLogo: this.orgLogo().nativeElement,
        isDebug: this.isDebug,
        emit: (event) => this.mapEvent.emit(event),
        onRotate: (degrees) => this.rotation.set(degrees),
        // Can be called long after `start()` has returned, so the `catch` below does not cover it.
        onFail: (hasNoWorker) => {
          this.fail($localize`:@@map_render_gl_lib.no_style:The map could not be loaded. Check your connection, and try again.`);
          if (hasNoWorker) void this.tellNewVersion();
        },
      });
      // Comes after the constructor, which throws without WebGL; then there is nothing to draw on
      // or to remove.
      this.map.set(map);
    } catch (error) {
      log.warn('geographic map:', (error as Error).name);
      this.fail(
        $localize`:@@map_render_gl_lib.no_webgl:This device cannot draw the map. Your browser may have its graphics acceleration switched off.`,
      );
    }
  }

  private async tellNewVersion(): Promise<void> {
    // A worker that does not load can mean that the server now has other files than this page
    // expects. The popup shows only if its version differs.
    if ((await servedVersion()) === 'OTHER') this.errors.showNewVersionPopup();
  }

  private fail(text: string): void {
    this.mapEvent.emit({ type: 'FAILED', text });
  }
}

/** In dark colours the computed value is a mixture, written in a way that the map's library cannot read. */
function rgbOf(color: string): string {
  // Paints one pixel and reads it back as numbers: 18, 52, 86, 255 becomes `rgb(18,52,86)`,
  // without the opacity.
  const context = document.createElement('canvas').getContext('2d')!;
  context.fillStyle = color;
  context.fillRect(0, 0, 1, 1);
  return `rgb(${context.getImageData(0, 0, 1, 1).data.slice(0, 3).join()})`;
}

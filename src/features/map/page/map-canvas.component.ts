/*
 * Chooses between two renderers by the coordinate system of the layer, imports the code of the
 * chosen one and creates it in place. Data and padding flow down to it as signals, and its events
 * go up through `mapEvent`. A placeholder covers the time until the renderer first reports its
 * viewport; a failed import shows an error instead, until a retry, a reconnection or another kind
 * of layer starts the next attempt.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  inputBinding,
  linkedSignal,
  output,
  outputBinding,
  signal,
  type Type,
  viewChild,
  ViewContainerRef,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { log } from '@core/log/logger';
import { OnlineFacade } from '@core/requests/online.facade';
import { MapCoordinateSystem } from '@repositories/map/map-layer.service';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { catchError, filter, from, merge, of, skip, Subject, switchMap, tap } from 'rxjs';
import type { MapData, MapPadding, MapRendererEvent } from '../map-data';

/** Draws a layer of the map. The code for plans and that for geographic maps are large; each is loaded when such a layer is shown. */
@Component({
  selector: 'kiv-map-lib-canvas',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LoadErrorComponent],
  template: `
    <ng-container #place />
    @if (!isDrawn() && !hasFailed()) {
      <div class="mv-bone"></div>
    }
    @if (hasFailed()) {
      <mv-load-error (retry)="retry.next()"
        ><ng-container i18n="@@map_lib.failed">The map could not be loaded.</ng-container></mv-load-error
      >
    }
  `,
  styles: `
    :host {
      display: grid;
      width: 100%;
      height: 100%;
    }

    .mv-bone {
      position: absolute;
      inset: 0;
      pointer-events: none;
    }

    mv-load-error {
      margin: auto;
    }
  `,
})
export class MapCanvasComponent {
  readonly data = input.required<MapData>();
  readonly padding = input<MapPadding>({});
  readonly mapEvent = output<MapRendererEvent>();

  protected readonly hasFailed = signal(false);
  /** The map has told what it shows. */
  protected readonly isDrawn = signal(false);
  protected readonly retry = new Subject<void>();
  private readonly place = viewChild.required('place', { read: ViewContainerRef });
  /**
   * Notifies only when the kind changes: from one plan to another the renderer stays and just
   * receives new data.
   */
  private readonly isPlan = computed(() => isPlan(this.data()));

  constructor() {
    const reconnections = inject(OnlineFacade).connectedAt.pipe(
      skip(1),
      filter(() => this.hasFailed()),
    );
    // `toObservable` emits from an effect, not during construction, when the required input and
    // `place` could not be read yet.
    merge(toObservable(this.isPlan), this.retry, reconnections)
      .pipe(
        tap(() => {
          // Destroys the old renderer before the import starts, so that it does not stay beside
          // the placeholder.
          this.place().clear();
          this.isDrawn.set(false);
        }),
        switchMap(() =>
          from(loadRenderer(this.isPlan())).pipe(
            catchError((error) => {
              log.warn('cannot load the code of the map:', error);
              // An error that got through would end the outer stream, and no retry would work
              // after it. `show` takes undefined as the failure.
              return of(undefined);
            }),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((Renderer) => this.show(Renderer));
  }

  private show(Renderer: Type<unknown> | undefined): void {
    this.hasFailed.set(!Renderer);
    if (!Renderer) return;
    // A renderer that is about to be replaced is not given the layer of the next.
    const data = linkedSignal<MapData, MapData>({
      source: this.data,
      // From one plan to the next, `next` passes. From a plan to a geographic map the last plan is
      // kept, until `clear` destroys this renderer.
      computation: (next, last) => (last && isPlan(last.value) !== isPlan(next) ? last.value : next),
    });
    this.place().createComponent(Renderer, {
      bindings: [
        inputBinding('data', data),
        inputBinding('padding', this.padding),
        outputBinding<MapRendererEvent>('mapEvent', (event) => {
          // The placeholder waits for this event, so each renderer has to send it once it has
          // drawn.
          if (event.type === 'VIEWPORT_CHANGE') this.isDrawn.set(true);
          this.mapEvent.emit(event);
        }),
      ],
    });
  }
}

const isPlan = ({ layer }: MapData) => layer.coordinateSystem === MapCoordinateSystem.PIXELS;

/**
 * Both components need the inputs `data` and `padding` and the output `mapEvent`: they are bound
 * by name, and `Type<unknown>` lets the compiler check none of them.
 */
function loadRenderer(isPlan: boolean): Promise<Type<unknown>> {
  return isPlan
    ? import('../picture/picture-map-renderer.component').then((m) => m.PictureMapRendererComponent)
    : import('../geo/vector-map-renderer.component').then((m) => m.VectorMapRendererComponent);
}

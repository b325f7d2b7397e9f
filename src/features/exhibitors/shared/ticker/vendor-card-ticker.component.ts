import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { contentSize } from '@ui-kit/layout/content-size';
import { distinctUntilChanged, EMPTY, interval, map, switchMap } from 'rxjs';
import type { TickerMode } from './ticker-page';
import { VendorCardTickerViewModel } from './vendor-card-ticker.view-model';

/** In pixels: the height of a card plus an optional title. */
const PLACE_HEIGHT = 150;
const PAGE_TIME = 8000;

/** Shows as many logos of the event's sponsors and exhibitors as fit in its column, and rotates through the rest. */
@Component({
  selector: 'kiv-program-lib-vendor-card-ticker',
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [VendorCardTickerViewModel],
  templateUrl: './vendor-card-ticker.component.html',
  styleUrl: './vendor-card-ticker.component.scss',
})
export class VendorCardTickerComponent {
  readonly orgId = input.required<string>();
  readonly mode = input<TickerMode>('sponsors');

  protected readonly viewModel = inject(VendorCardTickerViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly hasPointer = signal(false);
  protected readonly hasFocus = signal(false);

  constructor() {
    this.viewModel.params.bind(() => ({ orgId: this.orgId(), mode: this.mode() }));
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    contentSize(host)
      .pipe(
        map(() => Math.floor(host.clientHeight / PLACE_HEIGHT)),
        distinctUntilChanged(),
        takeUntilDestroyed(),
      )
      .subscribe((itemsPerPage) => this.viewModel.handle({ type: 'RESIZE', itemsPerPage }));
    // Pauses while hovered or focused, and while the ticker is not visible.
    toObservable(computed(() => this.hasPointer() || this.hasFocus() || !this.view().key))
      .pipe(
        switchMap((isPaused) => (isPaused ? EMPTY : interval(PAGE_TIME))),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.viewModel.handle({ type: 'NEXT_PAGE' }));
  }
}

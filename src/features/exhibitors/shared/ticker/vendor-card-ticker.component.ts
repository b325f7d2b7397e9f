import { BreakpointObserver } from '@angular/cdk/layout';
import { ChangeDetectionStrategy, Component, computed, DestroyRef, ElementRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { contentSize } from '@ui-kit/layout/content-size';
import { distinctUntilChanged, EMPTY, interval, map, switchMap } from 'rxjs';
import { PauseButtonComponent } from './pause-button.component';
import type { TickerMode } from './ticker-page';
import { VendorCardTickerViewModel } from './vendor-card-ticker.view-model';

/** In pixels: the height of a card plus an optional title. */
const PLACE_HEIGHT = 150;
const PAGE_TIME = 8000;

/** Shows as many logos of the event's sponsors and exhibitors as fit in its column, and rotates through the rest. */
@Component({
  selector: 'kiv-program-lib-vendor-card-ticker',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PauseButtonComponent],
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
  private readonly calm = toSignal(inject(BreakpointObserver).observe('(prefers-reduced-motion: reduce)'), { requireSync: true });
  protected readonly canPause = computed(() => this.view().hasMore && !this.calm().matches);
  private readonly isOn = computed(() => this.canPause() && !this.view().isPaused);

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
    toObservable(computed(() => this.isOn() && !this.hasPointer() && !this.hasFocus()))
      .pipe(
        switchMap((isTurning) => (isTurning ? interval(PAGE_TIME) : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.viewModel.handle({ type: 'NEXT_PAGE' }));
    // What stands still shows others on the next visit.
    inject(DestroyRef).onDestroy(() => this.view().hasMore && !this.isOn() && this.viewModel.handle({ type: 'NEXT_PAGE' }));
  }
}

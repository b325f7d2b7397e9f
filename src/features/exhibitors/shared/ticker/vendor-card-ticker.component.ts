import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MenuService } from '@navigation/menu/menu.service';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { contentSize } from '@ui-kit/layout/content-size';
import { distinctUntilChanged, EMPTY, filter, interval, map, switchMap } from 'rxjs';
import type { TickerItem, TickerMode } from './ticker-page';
import { VendorCardTickerFacade } from './vendor-card-ticker.facade';

/** In pixels: a card, and a title that it may need. */
const PLACE_HEIGHT = 150;
const PAGE_TIME = 8000;

/** Shows as many logos of the event's sponsors and exhibitors as its column has room for, and then the next ones. */
@Component({
  selector: 'kiv-program-lib-vendor-card-ticker',
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './vendor-card-ticker.component.html',
  styleUrl: './vendor-card-ticker.component.scss',
})
export class VendorCardTickerComponent {
  readonly mode = input<TickerMode>('sponsors');

  private readonly ticker = inject(VendorCardTickerFacade);
  private readonly routes = inject(VendorLibRouteService);

  private readonly categories = toSignal(toObservable(this.mode).pipe(switchMap((mode) => this.ticker.categorized(mode))), {
    initialValue: [],
  });
  /** Another key is another page, which fades in while the last one fades out. */
  protected readonly page = computed(() => {
    const categories = this.categories();
    return { categories, key: categories.flatMap(({ items }) => items.map(({ orgVendorId }) => orgVendorId.vendorId)).join() };
  });
  protected readonly hasPointer = signal(false);
  protected readonly hasFocus = signal(false);

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    contentSize(host)
      .pipe(
        map(() => Math.floor(host.clientHeight / PLACE_HEIGHT)),
        distinctUntilChanged(),
        takeUntilDestroyed(),
      )
      .subscribe((count) => this.ticker.setItemsPerPage(count));
    inject(MenuService)
      .orgId.pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe((orgId) => this.ticker.setCardTickerOrg(orgId));
    // Nothing changes under the pointer or the keyboard's focus, nor while there is nothing to see.
    toObservable(computed(() => this.hasPointer() || this.hasFocus() || !this.page().key))
      .pipe(
        switchMap((isPaused) => (isPaused ? EMPTY : interval(PAGE_TIME))),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.ticker.tick());
  }

  protected open({ orgVendorId, role }: TickerItem): void {
    void this.routes.gotoDetail(orgVendorId, role);
  }
}

/*
 * Finds an event's sponsors, adds their websites and works out which part of the row shows at a
 * given moment. The input organization drives the search, and its result together with the
 * measured width decides whether anything moves. A timer counts turns, from which the fading page
 * and the sliding offset are derived, so the timer itself knows nothing about the kind of motion.
 * Pausing, hovering or keyboard focus inside the host holds the count where it is.
 */
import { BreakpointObserver } from '@angular/cdk/layout';
import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ExternalLinkDirective } from '@core/links/external-link.directive';
import { SECOND } from '@core/time/time-units';
import { PauseButtonComponent } from '@features/exhibitors/shared/ticker/pause-button.component';
import { tickerCompanies } from '@features/exhibitors/shared/ticker/ticker-page';
import { VendorCardTickerService } from '@features/exhibitors/shared/ticker/vendor-card-ticker.service';
import { SponsorAnimation } from '@repositories/organization/organization-model';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { VendorRole } from '@repositories/organization/vendor-role';
import { VendorSearchService } from '@repositories/search/vendor-search.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { contentSize } from '@ui-kit/layout/content-size';
import { filter, interval, map, switchMap } from 'rxjs';

/** In pixels, as in the styles. */
const PLACE = 240;

/** The logos of the event's sponsors in a row, which lead to their websites. They move as the organisers have chosen. */
@Component({
  selector: 'kiv-onboard-lib-sponsors',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ExternalLinkDirective, PauseButtonComponent],
  templateUrl: './sponsors.component.html',
  styleUrl: './sponsors.component.scss',
  host: { '[class.awaited]': 'organization().isSponsorEnabled && !sponsors()' },
})
export class SponsorsComponent {
  private readonly search = inject(VendorSearchService);
  private readonly vendors = inject(VendorService);
  private readonly ticker = inject(VendorCardTickerService);
  /**
   * The observer emits its current state on subscription, so requireSync holds and the value is
   * never undefined.
   */
  private readonly calm = toSignal(inject(BreakpointObserver).observe('(prefers-reduced-motion: reduce)'), { requireSync: true });

  readonly organization = input.required<OrganizationModel>();

  protected readonly isPaused = signal(this.ticker.isPaused);
  private readonly places = signal(2);
  /**
   * Grows without a bound; the readers take a remainder. With 7 sponsors and 3 places, sliding has
   * 4 hidden, so the offset runs from 0 to 4 and then returns to 0.
   */
  private readonly turns = signal(0);

  /**
   * Undefined until the search has left its initial state and the vendor map has answered, which
   * the host class relies on. A sponsor without an entry in that map stays in the row with an
   * empty website.
   */
  protected readonly sponsors = toSignal(
    toObservable(this.organization).pipe(
      // The whole list is for those who take part already.
      switchMap((organization) =>
        this.search
          .searchBuilder(organization.orgId, 'first-run')
          .start({ role: VendorRole.toJson(VendorRole.SPONSOR), limit: 100 })
          .pipe(
            filter(({ isStatusInitial }) => !isStatusInitial),
            map(({ array }) => array.map(({ vendor }) => vendor)),
            map((vendors) => tickerCompanies(organization, vendors, 'sponsors')),
          ),
      ),
      switchMap(({ sponsors }) =>
        this.vendors
          .vendorMap(
            sponsors.map(({ orgVendorId }) => orgVendorId),
            true,
          )
          .pipe(map((vendors) => sponsors.map((it) => ({ ...it, website: vendors.get(it.orgVendorId)?.website ?? '' })))),
      ),
    ),
  );
  private readonly count = computed(() => this.sponsors()?.length ?? 0);
  /**
   * Reduced motion and a row that fits both win over the organisers' choice. Past this check there
   * are more sponsors than places, so at least three.
   */
  protected readonly motion = computed(() =>
    this.calm().matches || this.count() <= this.places() ? SponsorAnimation.NONE : this.organization().sponsorAnimation,
  );
  protected readonly isStill = computed(() => this.motion() === SponsorAnimation.NONE);
  protected readonly isScrolling = computed(() => this.motion() === SponsorAnimation.SCROLLING);
  /** A new page fades in over the one before. */
  protected readonly page = computed(() => {
    const all = this.sponsors() ?? [];
    if (this.motion() !== SponsorAnimation.FADING) return { first: 0, sponsors: all };
    const first = this.turns() % all.length;
    // The doubled list lets a page wrap around the end. With 7 sponsors, 3 places and turn 5 it
    // takes the indexes 5, 6 and 0.
    return { first, sponsors: [...all, ...all].slice(first, first + this.places()) };
  });
  /** The sponsors behind the end of the row. */
  protected readonly hidden = computed(() => Math.max(0, this.count() - this.places()));
  /** Those before its start, once the row has slid. */
  protected readonly passed = computed(() => (this.motion() === SponsorAnimation.SLIDING ? this.turns() % (this.hidden() + 1) : 0));

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Between 2 and 6 places: a width of 800 gives 3, while 100 still gives 2.
    contentSize(host)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.places.set(Math.min(6, Math.max(2, Math.floor(host.clientWidth / PLACE)))));
    interval(6 * SECOND)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.isPaused() || host.matches(':hover, :focus-within') || this.turns.update((it) => it + 1));
  }

  /**
   * Both are needed: the signal stops the timer here, and the service hands the choice to a later
   * instance that reads it at its start.
   */
  protected pause(isPaused: boolean): void {
    this.ticker.isPaused = isPaused;
    this.isPaused.set(isPaused);
  }
}

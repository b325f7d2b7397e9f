/*
 * Prepares the visits of an exhibitor's page for a chart that is paged by week, and offers them as
 * downloads. Everything shown is computed from view, and page is the only state kept here: it
 * selects the days in chart and decides hasEarlier. The downloads that view enables become menu
 * entries, and the chosen one leaves through action as an event for the parent to carry out.
 */
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { VendorAnalyticsType } from '@core/files/vendor-export.api';
import { LocaleService } from '@core/locale/locale.service';
import { ClockService } from '@core/time/clock.service';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import { SvgBarsComponent } from '@ui-kit/charts/svg-bars.component';
import type { VendorDisplayEvent, VendorProfileStatsView } from '../vendor-display-view';
import { CardComponent } from './card.component';
import { visitorFigures } from './visitor-figures';

/** How many days the chart shows at once. */
const DAYS = 7;

/**
 * The order here is the order in the download menu. As const keeps each pair a tuple, so the type
 * can be looked up by name below.
 */
const analyticsLabels = [
  [VendorAnalyticsType.AGGREGATED, $localize`:@@vendor_display_lib.profile_visitor_stats.aggregated:Visitors per day`],
  [VendorAnalyticsType.PERSONALIZED, $localize`:@@vendor_display_lib.profile_visitor_stats.personalized:Visitors by name`],
] as const;

/** How often the page of an exhibitor is visited, for its admins. */
@Component({
  selector: 'kiv-vendor-display-lib-profile-visitor-stats',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardComponent, MatIcon, MatIconButton, SvgBarsComponent],
  templateUrl: './profile-visitor-stats.component.html',
  styleUrl: './profile-visitor-stats.component.scss',
})
export class ProfileVisitorStatsComponent {
  private readonly menus = inject(ActionMenuService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly clock = inject(ClockService).here;
  /**
   * Built once, as creating a number format costs far more than using it. It keeps the language
   * that was set when the component was created.
   */
  private readonly numbers = new Intl.NumberFormat(inject(LocaleService).acceptLanguage());

  readonly view = input.required<VendorProfileStatsView>();
  readonly action = output<VendorDisplayEvent>();

  /**
   * An arrow function keeps its this when it is handed on as a value.
   */
  protected readonly format = (count: number) => this.numbers.format(count);
  /** Pages back from the last days. */
  protected readonly page = signal(0);
  /**
   * Empty while there is no dashboard, which gives a sum of 0, an empty chart and no earlier page.
   */
  private readonly days = computed(() => this.view().dashboard?.days ?? []);
  /**
   * Counts all days, whichever page is shown.
   */
  protected readonly visits = computed(() => this.days().reduce((sum, { visitors }) => sum + visitors, 0));
  /**
   * With 15 days, pages 0 and 1 have an earlier one (15 > 7, 15 > 14), but page 2 does not (15 >
   * 21 fails).
   */
  protected readonly hasEarlier = computed(() => this.days().length > (this.page() + 1) * DAYS);
  protected readonly chart = computed(() => {
    // Pages are counted from the end, so the days must come oldest first. Of 15 days, page 0 shows
    // indexes 8 to 14, page 1 shows 1 to 7, and page 2 has end 1 and shows index 0 alone. Without
    // Math.max its start would be -6, which slice counts from the end, and the page would be
    // empty.
    const end = this.days().length - this.page() * DAYS;
    const shown = this.days().slice(Math.max(0, end - DAYS), end);
    return { values: shown.map(({ visitors }) => visitors), labels: shown.map(({ day }) => this.clock.shortDay(day)) };
  });
  protected readonly figures = computed(() => visitorFigures(this.view()));
  private readonly downloads = computed(() => {
    const { isAggregatedDownloadEnabled, isPersonalizedDownloadEnabled } = this.view();
    // The keys must match the names of the enum values, by which the filter looks them up.
    const isEnabled = { AGGREGATED: isAggregatedDownloadEnabled, PERSONALIZED: isPersonalizedDownloadEnabled };
    return analyticsLabels.filter(([type]) => isEnabled[VendorAnalyticsType.getName(type)]);
  });
  protected readonly hasDownloads = computed(() => this.downloads().length > 0);

  protected openDownloads({ currentTarget }: Event): void {
    const formats = [SpreadsheetFormat.XLSX, SpreadsheetFormat.CSV];
    const { orgVendorId } = this.view();
    // Each enabled type is offered in both formats, so two types give four entries, grouped by
    // type.
    const entries = this.downloads().flatMap(([analyticsType, label]) =>
      formats.map((format) => ({
        label: `${label} ${SpreadsheetFormat.getName(format)}`,
        icon: 'kiv-download',
        event: { type: 'STATS_DOWNLOAD', orgVendorId, analyticsType, format } as const,
      })),
    );
    this.menus
      .open(currentTarget as HTMLElement, $localize`:@@vendor_display_lib.profile_visitor_stats.download:Download visitors`, entries)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((event) => this.action.emit(event));
  }
}

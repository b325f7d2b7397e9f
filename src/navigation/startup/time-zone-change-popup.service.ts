import { DOCUMENT, inject, Injectable } from '@angular/core';
import { ReloadService } from '@core/session/reload.service';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { TimezoneService } from '@core/time/timezone.service';
import { zoneCity } from '@core/time/zone-city';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { exhaustMap, filter, first, fromEvent, map, startWith, switchMap } from 'rxjs';
import { LeaveGuardService } from '../history/leave-guard.service';

/**
 * Offers to load the page anew when the device has come into another time zone. Until then the page stays in the former one, so that what is
 * typed there can be saved as it is shown.
 */
@Injectable({ providedIn: 'root' })
export class TimeZoneChangePopupService {
  private readonly document = inject(DOCUMENT);
  private readonly time = inject(CurrentTimeFacade);
  private readonly clock = inject(ClockService).here;
  private readonly timezones = inject(TimezoneService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly leaving = inject(LeaveGuardService);
  private readonly reload = inject(ReloadService);

  /** To be called once, after the start. */
  watch(): void {
    const moves = this.time.date.pipe(
      map(() => this.timezones.moved()?.olsonName),
      first((zone) => !!zone),
    );
    // Whoever has answered "Later" is asked again on coming back to the page.
    fromEvent(this.document, 'visibilitychange')
      .pipe(
        startWith(undefined),
        filter(() => !this.document.hidden),
        exhaustMap(() => moves.pipe(switchMap((zone) => this.ask(zone!)))),
        filter((answer) => answer === 'RELOAD'),
        exhaustMap(() => this.leaving.mayLeavePage()),
        filter((mayLeave) => mayLeave),
      )
      .subscribe(() => this.reload.load(location.href));
  }

  private ask(zone: string) {
    const { timezone, language } = this.clock;
    const [former, current] = [timezone, zone].map((it) => zoneCity(it, language));
    return this.dialogs.open({
      title: $localize`:@@startup.time_zone_change.title:Your time zone has changed`,
      text: $localize`:@@startup.time_zone_change.text:This page still shows the times of ${former}:FORMER:. Load it again to see those of ${current}:CURRENT:.`,
      cancelButton: { label: $localize`:@@firebase.push.permissions.popup_cancel_button_label:Later` },
      submitButton: { label: $localize`:@@notification_lib.error.reload_now:Reload`, action: 'RELOAD' as const },
      closeOnNavigation: false,
    });
  }
}

/*
 * Fills the two fields of a language card with their selects and tells the user, before they save,
 * how another timezone changes the times they read. The settings card hands the form control of a
 * field to the template with its name, and the timezone's template passes the current value to
 * otherTime. That method compares the event's start in both zones and gives the texts for the
 * message, or undefined for none. An agency's card shows no message, as it has no event.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { LocaleService } from '@core/locale/locale.service';
import { ClockService } from '@core/time/clock.service';
import { eventDates } from '@repositories/organization/event-dates';
import { CardFieldDirective } from '../card/card-field.directive';
import type { SettingsCard } from '../card/settings-card';
import { SettingsCardComponent } from '../card/settings-card.component';
import { adminAgencyId } from '../frame/admin-agency';
import { adminEvent } from '../frame/admin-event';
import { MultiLocaleSelectComponent } from './multi-locale-select.component';
import { TimezoneSelectComponent } from './timezone-select.component';

/** Shows a card that has the fields of `languageCard`. */
@Component({
  selector: 'mv-language-card',
  imports: [CardFieldDirective, MultiLocaleSelectComponent, ReactiveFormsModule, SettingsCardComponent, TimezoneSelectComponent],
  template: `
    <mv-settings-card [card]="card()">
      <ng-template mvCardField="locales" let-control>
        <kiv-org-admin-config-lib-multi-locale-select [formControl]="control" />
      </ng-template>
      <ng-template mvCardField="timezone" let-control>
        <kiv-org-admin-config-lib-timezone-select [formControl]="control" />
        <div role="status">
          @if (otherTime(control.value); as time) {
            <p>
              <ng-container i18n="@@org_admin.config_lib.timezone_moves">
                When you save, the event and its sessions stay at the same moment: what now reads {{ time.now }} will read {{ time.then }}.
              </ng-container>
              @if (time.newDates) {
                &ngsp;<ng-container i18n="@@org_admin.config_lib.timezone_dates"
                  >The dates of the event will read {{ time.newDates }}.</ng-container
                >
              }
            </p>
          }
        </div>
      </ng-template>
    </mv-settings-card>
  `,
  styles: `
    p {
      max-width: 560px;
      padding: var(--mv-2) var(--mv-3);
      border-radius: var(--mv-r-m);
      background: var(--mv-warning-tint);
      color: var(--mv-ink);
      font: var(--mv-caption);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LanguageCardComponent<S, C> {
  readonly card = input.required<SettingsCard<S, C>>();
  private readonly clocks = inject(ClockService);
  private readonly language = inject(LocaleService).acceptLanguage();
  /**
   * In an agency's back office this stays undefined, and otherTime then ends at its first check.
   */
  private readonly event = adminAgencyId() ? undefined : adminEvent();

  /** When the event begins, in its time zone and in the one that was chosen, if they differ. Its dates may differ, too. */
  protected otherTime(timezone: string) {
    const event = this.event?.();
    // Without a chosen zone, a loaded event or any period, there is no start to compare.
    if (!timezone || !event || event.occurs.isEmpty()) return undefined;
    // The instant is the same for both, and only the zone differs. A start at 08:00 UTC in summer
    // reads 10:00 in Berlin and 09:00 in London.
    const [now, then] = [event, { timezone }].map((it) => this.clocks.of(it).time(event.occurs.start));
    // A move can also shift the day: 00:30 in Berlin is 23:30 of the day before in London, so the
    // event's dates are written out for both zones.
    const [dates, newDates] = [event.timezone, timezone].map((it) => eventDates({ occurs: event.occurs, timezone: it }, this.language));
    // Compares the texts and not the names of the zones, so changing to a zone with the same clock
    // brings up no message. The new dates are given if they read differently.
    return now === then ? undefined : { now, then, newDates: newDates === dates ? undefined : newDates };
  }
}

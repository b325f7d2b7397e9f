import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { ClockService } from '@core/time/clock.service';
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
            <p i18n="@@org_admin.config_lib.timezone_changes">
              When you save, sessions stay at the same moment: what now reads {{ time.now }} will read {{ time.then }}.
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
  private readonly event = adminAgencyId() ? undefined : adminEvent();

  /** When the event begins, in its time zone and in the one that was chosen, if they differ. */
  protected otherTime(timezone: string) {
    const event = this.event?.();
    if (!timezone || !event || event.occurs.isEmpty()) return undefined;
    const [now, then] = [event, { timezone }].map((it) => this.clocks.of(it).time(event.occurs.start));
    return now === then ? undefined : { now, then };
  }
}

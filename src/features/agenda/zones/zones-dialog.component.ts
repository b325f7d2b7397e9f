/*
 * Lists time zones with a checkbox each and passes every tick on to the shared service at once, so
 * that closing the dialog has nothing left to save. The list is computed from the typed query, the
 * zones offered since the dialog was opened, the device's zone and that of the event whose id the
 * menu reports. Without a query it shows the event's, the device's and the offered zones; with
 * one, it shows what the search finds.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatDialogClose } from '@angular/material/dialog';
import { LocaleService } from '@core/locale/locale.service';
import { findTimeZones, zoneName } from '@core/time/time-zones';
import { TimezoneService } from '@core/time/timezone.service';
import { MenuService } from '@navigation/menu/menu.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { of, switchMap } from 'rxjs';
import { ShownZonesService } from './shown-zones.service';

/** More are found only by one or two letters, and typing on is quicker than reading them. */
const MOST_FOUND = 60;

/** The time zones beside the device's own, found by typing and ticked. First comes that of the event that the user is in. */
@Component({
  selector: 'mv-zones-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, MatButton, MatCheckbox, MatDialogClose, SearchInputComponent],
  template: `
    <mv-dialog heading="Time zones" i18n-heading="@@agenda_lib.zones.title">
      <p i18n="@@agenda_lib.zones.hint">Meeting times will also appear in these time zones.</p>
      <kiv-search-input
        placeHolder="Country, city, or timezone name?"
        i18n-placeHolder="@@agenda_lib.zones.search"
        [found]="listed().length || undefined"
        (searchInput)="query.set($event)"
      />
      <ul>
        @for (zone of listed(); track zone) {
          <li>
            @let isOwn = zone === own;
            <mat-checkbox [checked]="isOwn || shown.zones().includes(zone)" [disabled]="isOwn" (change)="show(zone, $event.checked)">
              <strong>{{ nameOf(zone) }}</strong>
              <small>
                {{ timezones.abbreviationNow({ olsonName: zone }) }}
                @if (isOwn) {
                  · <ng-container i18n="@@agenda_lib.zones.device">this device</ng-container>
                } @else if (zone === eventZone()) {
                  · <ng-container i18n="@@agenda_lib.zones.event">this event</ng-container>
                }
              </small>
            </mat-checkbox>
          </li>
        }
      </ul>
      @if (!listed().length) {
        <p role="status" i18n="@@tag_lib.select.nothing_found">Nothing found</p>
      }
      <button dialogAction matButton="filled" type="button" matDialogClose i18n="@@ok">OK</button>
    </mv-dialog>
  `,
  styles: `
    p {
      margin: 0 0 var(--mv-3);
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }

    ul {
      display: grid;
      align-content: start;
      gap: var(--mv-2);
      min-height: 240px; // the field stays where it is while the list gets shorter
      margin: var(--mv-3) 0 0;
      padding: 0;
      list-style: none;
    }

    // Its box begins where the field does.
    mat-checkbox {
      margin-inline-start: calc((18px - var(--mat-checkbox-state-layer-size, 40px)) / 2);
    }

    strong {
      display: block;
      color: var(--mv-ink);
      font: var(--mv-label);
    }

    small {
      color: var(--mv-muted);
      font: var(--mv-caption);
    }
  `,
})
export class ZonesDialogComponent {
  private readonly language = inject(LocaleService).acceptLanguage();
  private readonly organizations = inject(OrganizationService);
  protected readonly shown = inject(ShownZonesService);
  protected readonly timezones = inject(TimezoneService);

  protected readonly nameOf = zoneName;
  /**
   * Read once, when the dialog is created. Its checkbox is ticked and disabled, so the user cannot
   * remove it.
   */
  protected readonly own = this.timezones.local().olsonName;
  protected readonly query = signal('');
  /** Those that were ticked once stay in the list, so that a slip can be undone. */
  private readonly offered = signal(this.shown.zones());
  /**
   * Undefined until the first answer arrives, and also when the menu has no id; the list then
   * starts with the device's zone.
   */
  private readonly event = toSignal(
    inject(MenuService).orgId.pipe(switchMap((orgId) => (orgId ? this.organizations.organizationModel(orgId, true) : of(undefined)))),
  );
  /**
   * Turns false and an empty zone into undefined, so that `listed` has one case to test for.
   */
  protected readonly eventZone = computed(() => (this.event()?.isNormal() && this.event()?.timezone) || undefined);
  /**
   * With New York as the event's zone, Berlin as the device's and Tokyo ticked, an empty query
   * gives New York, Berlin, Tokyo. The query "tokyo" leaves New York out, because the event's zone
   * leads only if it is among the matches. The set keeps the first of two equal zones, so the one
   * moved to the front is not repeated further down. The list is cut last, so the leading zone is
   * not lost.
   */
  protected readonly listed = computed(() => {
    const first = this.eventZone();
    const zones = this.query().trim() ? findTimeZones(this.query(), this.language) : [this.own, ...this.offered()];
    const isFirst = first && (!this.query().trim() || zones.includes(first));
    return [...new Set([...(isFirst ? [first] : []), ...zones])].slice(0, MOST_FOUND);
  });

  /**
   * Runs for ticking and unticking alike. A zone found by a search is added at the end and is
   * still there when the query is cleared; one that is already offered keeps its place, so its row
   * does not jump when it is unticked. The next dialog starts from the shown zones again.
   */
  protected show(zone: string, isShown: boolean): void {
    this.shown.setShown(zone, isShown);
    this.offered.update((zones) => [...new Set([...zones, zone])]);
  }
}

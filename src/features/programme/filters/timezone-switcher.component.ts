/*
 * Shows in which time zone the programme's times are given and offers a button for the other zone.
 * It changes nothing itself: a press emits `SELECT_TIMEZONE` with the event's id and the zone to
 * switch to, and the label follows when the parent passes a new view.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ClockService } from '@core/time/clock.service';
import type { Day } from '@core/time/day.api';
import type { ProgramFilterEvent } from './program-filter-event';
import type { TimezoneSwitcherView } from './timezone-switcher-view';

/** Shows the programme's time zone, and switches between that of the event and that of the device. */
@Component({
  selector: 'kiv-lecture-list-lib-timezone-switcher',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  template: `
    <span role="status">
      @if (view().isLocal) {
        <ng-container i18n="@@program_lib.list.program_list_view.device_time">Device time ({{ zone() }})</ng-container>
      } @else {
        <ng-container i18n="@@program_lib.list.program_list_view.local_event_time">Local event time ({{ zone() }})</ng-container>
      }
    </span>
    @if (view().other; as timezone) {
      <button matButton (click)="action.emit({ type: 'SELECT_TIMEZONE', orgId: view().orgId, timezone })" i18n="@@switch">Switch</button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }

    // The negative margins cancel the padding, so that the button takes only the space of its label.
    button {
      margin: -10px -10px -10px 0;
    }
  `,
})
export class TimezoneSwitcherComponent {
  /**
   * Required, so a parent must leave the component out while `timezone` of the filters' view is
   * undefined.
   */
  readonly view = input.required<TimezoneSwitcherView>();
  /** The one beside whose times it stands: the zone's offset changes with the season. */
  readonly day = input.required<Day>();
  readonly action = output<ProgramFilterEvent>();

  private readonly here = inject(ClockService).here;
  /**
   * Worked out again when the selected zone or the day changes. Europe/Berlin, for example, is one
   * hour ahead of UTC on a day in January and two hours in July.
   */
  protected readonly zone = computed(() => this.here.in(this.view().selected).zone(this.day()));
}

/*
 * Draws the filter buttons, the event's time zone and one event card for each meeting, for
 * whichever screen provides the view. It neither loads nor filters: a click on a filter, a meeting
 * or the retry button goes out as an action, and the list changes once the parent passes in a new
 * view. An error stands above the rows and does not replace them. An empty list shows a
 * placeholder while loading, nothing more after a failure, and otherwise a line of text.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { EventCardComponent } from '@features/agenda/shared/event-card.component';
import { BoothQueryFilter } from '@repositories/event/event-booth.api';
import { ChooseByPressDirective } from '@ui-kit/controls/choose-by-press.directive';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import { EventZoneComponent } from '../event-zone.component';
import type { PartnerMeetingsEvent, PartnerMeetingsView } from './partner-meetings.view-model';

/** The meetings that were booked with an exhibitor, and what they are filtered by. */
@Component({
  selector: 'kiv-vendor-visitor-lib-partner-meetings-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ButtonToggleModule, ChooseByPressDirective, EventCardComponent, EventZoneComponent, LoadErrorComponent],
  template: `
    @let view = this.view();
    <mat-button-toggle-group
      mvChooseByPress
      aria-label="Which meetings"
      i18n-aria-label="@@vendor_visitor_lib.event_booth.filter"
      [value]="view.queryFilter"
      (change)="action.emit({ type: 'FILTER', queryFilter: $event.value })"
    >
      <mat-button-toggle [value]="Filter.LATEST" i18n="@@latest">Latest</mat-button-toggle>
      <mat-button-toggle [value]="Filter.UPCOMING" i18n="@@upcoming">Upcoming</mat-button-toggle>
      <mat-button-toggle [value]="Filter.UNCONFIRMED" i18n="@@unconfirmed">Unconfirmed</mat-button-toggle>
    </mat-button-toggle-group>

    @if (view.hasFailed) {
      <mv-load-error (retry)="action.emit({ type: 'RETRY' })" i18n="@@vendor_visitor_lib.event_booth.failed"
        >The meetings could not be loaded.</mv-load-error
      >
    }
    <mv-event-zone [timezone]="view.timezone" />
    <ul>
      @for (meeting of view.meetings; track meeting.orgEventId) {
        <li>
          <kiv-event-lib-event-card
            [event]="meeting.event"
            [timezone]="view.timezone"
            [badge]="meeting.badge"
            [location]="meeting.location"
            [photos]="meeting.photos"
            (cardClick)="action.emit({ type: 'MEETING', orgEventId: meeting.orgEventId })"
          />
        </li>
      } @empty {
        @if (view.isLoading) {
          <li class="mv-bone"></li>
        } @else if (!view.hasFailed) {
          <li class="none" i18n="@@vendor_visitor_lib.event_booth.recent_list.empty_description">No upcoming meetings.</li>
        }
      }
    </ul>
  `,
  styles: `
    :host {
      display: block;
    }

    mv-event-zone,
    mv-load-error {
      margin-top: var(--mv-3);
    }

    ul {
      margin: var(--mv-2) calc(-1 * var(--mv-4)) 0;
      padding: 0;
      list-style: none;
    }

    li + li {
      border-top: 1px solid var(--mv-line);
    }

    .none {
      padding: var(--mv-2) var(--mv-4);
      color: var(--mv-warning);
      font: var(--mv-body-s);
    }

    .mv-bone {
      height: 76px;
      margin: var(--mv-4);
    }
  `,
})
export class PartnerMeetingsComponent {
  /**
   * The pressed filter button comes from here as well, so a parent that ignores FILTER leaves
   * view.queryFilter as it was.
   */
  readonly view = input.required<PartnerMeetingsView>();
  /**
   * Emits the same event type that the view model's handle takes, so a parent can pass it on
   * unchanged. Of that type, this component emits FILTER, RETRY and MEETING; the other members
   * come from the screens around it.
   */
  readonly action = output<PartnerMeetingsEvent>();

  /**
   * Templates reach members of their component but not imported names, so the enum needs a field
   * to be used in the buttons' values.
   */
  protected readonly Filter = BoothQueryFilter;
}

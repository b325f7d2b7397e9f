import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { StatusArray } from '@core/store/status-array';
import { type Period, TimedPeriod } from '@core/time/period.api';
import { DAY, HOUR } from '@core/time/time-units';
import { EventCardComponent } from '@features/agenda/shared/event-card.component';
import { EventStatusBadgeComponent } from '@features/agenda/shared/event-status-badge.component';
import { PollDueDateLabelComponent } from '@features/agenda/shared/poll-due-date-label.component';
import { type EventStatusBadgeView, statusBadge } from '@features/agenda/shared/status-badge';
import { meetingStatus } from '@repositories/event/meeting-status';
import { EventState } from '@repositories/event/event-readers';
import { EventService } from '@repositories/event/event.service';
import { MeetingReply } from '@repositories/event/read-meeting';
import { EventType } from '@repositories/organization/event-type';
import { calendar } from '../samples/calendar';
import { at, events } from '../samples/events';
import { SampleComponent } from './sample.component';

const [, lunch, , birthday] = calendar;
const free = TimedPeriod.fromStartDate(new Date(at(2)), 30);

/** How an invitation by Ben stands for Anna, who has the sample calendar. */
function badge(anna: MeetingReply, ben: MeetingReply, period: Period = free): EventStatusBadgeView | undefined {
  const event = { eventId: '', eventType: EventType.GENERIC, eventState: EventState.SCHEDULED, counterProposal: undefined, period };
  const rsvp = new Map([
    ['anna', anna],
    ['ben', ben],
  ]);
  const isOwn = ben === MeetingReply.NONE;
  const meeting = { ...event, creator: isOwn ? 'anna' : 'ben', rsvp };
  return statusBadge(meeting, { busy: new StatusArray(calendar, 'COMPLETE') }, 'anna', meetingStatus(meeting, 'anna', new Date()));
}

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EventCardComponent, EventStatusBadgeComponent, PollDueDateLabelComponent, SampleComponent],
  template: `
    <mv-sample caption="How a meeting stands for the user">
      <div class="rows">
        @for (badge of badges; track badge) {
          @if (badge) {
            <kiv-event-lib-event-status-badge [view]="badge" />
          }
        }
      </div>
    </mv-sample>
    <mv-sample caption="A vote on the time">
      <kiv-event-lib-poll-due-date-label [dueDate]="dueDate" />
    </mv-sample>
    <mv-sample caption="A session in a list of organisers">
      <kiv-event-lib-event-card
        formatBadge="Workshop"
        formatBadgeColor="#d98102"
        location="Hall 2"
        [event]="session"
        [participantCount]="24"
        [photos]="['people/anybody.svg', 'people/myself.svg']"
        [showDeleteButton]="true"
      />
    </mv-sample>
    <mv-sample caption="Meetings, of which some are voted on">
      @for (meeting of meetings; track meeting.eventId) {
        <kiv-event-lib-event-card [event]="meeting" />
      }
    </mv-sample>
  `,
  styles: `
    .rows {
      display: grid;
      gap: var(--mv-2);
    }
  `,
})
export class MeetingsSection {
  protected readonly badges = [
    badge(MeetingReply.NONE, MeetingReply.YES),
    badge(MeetingReply.NONE, MeetingReply.YES, lunch!.period),
    badge(MeetingReply.NONE, MeetingReply.YES, birthday!.period),
    badge(MeetingReply.YES, MeetingReply.YES),
    badge(MeetingReply.YES, MeetingReply.NONE),
    badge(MeetingReply.NO, MeetingReply.YES),
  ];
  protected readonly dueDate = new Date(Date.now() + DAY + 5 * HOUR);
  protected readonly session = { eventId: 'session', name: 'Build a kerb plan in ninety minutes', period: free, dueDate: this.dueDate };
  protected readonly meetings = inject(EventService).put('', Object.values(events), {});
}

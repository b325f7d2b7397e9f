/*
 * Builds the text that warns before an event loses days. The days before and after are compared by
 * `newDays`, and nothing is counted unless a day is lost. Then up to three paragraphs are gathered
 * in parallel: what is dated on the lost days, participants and tickets. Empty ones drop out, so
 * an empty result means that there is nothing to tell.
 */
import { inject, Injectable } from '@angular/core';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import type { Day } from '@core/time/day.api';
import type { Period } from '@core/time/period.api';
import { LectureAttendeeListService } from '@repositories/enrollment/lecture-attendee-list.service';
import { isParticipant, OrgProfileGridService } from '@repositories/org-profile/org-profile-grid.service';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { TicketService } from '@repositories/ticket/ticket.service';
import { lossOf, mailText } from '../../card/loss-of';
import { DatedPartsService } from './dated-parts.service';
import { newDays } from './new-days';

type DatedEvent = Pick<OrganizationModel, 'orgId' | 'timezone' | 'occurs'>;

/** The seats of more sessions take too long to count. */
const MOST_SESSIONS = 100;

/** Says whom it concerns that an event no longer takes place on some days, before its organisers save that. */
@Injectable({ providedIn: 'root' })
export class DayLossesService {
  private readonly dated = inject(DatedPartsService);
  private readonly attendees = inject(LectureAttendeeListService);
  private readonly people = inject(OrgProfileGridService);
  private readonly tickets = inject(TicketService);

  /** Empty if the event keeps its days. Only its organisers can count what is in it. */
  async of({ orgId, timezone, occurs }: DatedEvent, after: readonly Period[], isOrganiser = true): Promise<string> {
    const { left } = newDays(occurs.periods, after, timezone);
    if (!left.length) return '';
    if (!isOrganiser)
      return $localize`:@@org_admin.moved_event.others_text:Sessions, ticket sales and other dates stay as they are. The event's organisers can change them.`;
    // None of these needs the result of another, so they run at once. Participants and tickets are
    // counted for the whole event, not just for the lost days.
    const losses = await Promise.all([
      after.length ? this.ofParts(left, orgId, timezone) : '', // without any dates, all can stay as it is
      lossOf(
        completeOrLatest(this.people.count(orgId, isParticipant), () => true),
        (count) => $localize`:@@agency_lib.event_form.delete.participants:Participants: ${count}:count:.`,
      ),
      lossOf(
        completeOrLatest(this.tickets.grid(orgId, { skip: 0, take: 1, sort: [] }), () => true).then((it) => it?.total),
        (count) => $localize`:@@org_admin.moved_event.tickets:Tickets that people have: ${count}:count:. They stay valid.`,
      ),
    ]);
    const found = losses.filter(Boolean);
    // The closing mail text follows only real losses and never stands alone.
    return found.length ? [...found, mailText(false)].join('\n\n') : '';
  }

  private async ofParts(days: readonly Day[], orgId: string, timezone: string): Promise<string> {
    // The seats are counted before it is known whether there are any parts. Without parts that
    // count is dropped.
    const [parts, seats] = await Promise.all([this.dated.on(days, orgId), this.countSeats(days, orgId, timezone)]);
    if (!parts.length) return '';
    const names = parts.map(({ label }) => label).join(', ');
    const stay = $localize`:@@org_admin.moved_event.still_there:Still on days that the event will no longer have: ${names}:parts:. Saving does not move them.`;
    const taken = lossOf(
      seats,
      (count) => $localize`:@@org_admin.session_losses.room_seats:Seats that people have there: ${count}:count:.`,
    );
    return [stay, await taken].filter(Boolean).join(' ');
  }

  /**
   * Undefined means that the number is not known, which is not the same as 0.
   */
  private async countSeats(days: readonly Day[], orgId: string, timezone: string): Promise<number | undefined> {
    const sessions = await this.dated.sessionsOn(days, orgId, timezone);
    // 100 sessions are still counted, 101 are not, because each one takes a call of its own.
    if (!sessions || sessions.length > MOST_SESSIONS) return undefined;
    const counts = await Promise.all(sessions.map((it) => this.attendees.count(it.orgEventId)));
    // One missing count makes the whole sum unknown, and later ones cannot bring it back: 4, then
    // nothing, then 5 gives undefined rather than 9. No sessions give 0.
    return counts.reduce<number | undefined>((sum, it) => (sum === undefined || !it ? undefined : sum + it.local + it.remote), 0);
  }
}

/*
 * Keeps a live list of labelled reminders. When the account or the user's meetings change,
 * `switchMap` drops the previous ballot stream and asks for the ballots of the polls that are
 * running now. Each ballot map that arrives then sends all meetings through `meetingReminder`,
 * which decides whether a meeting stays in the list and with which label.
 */
import { inject, Injectable } from '@angular/core';
import { AccountService } from '@repositories/account/account.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { PeriodBallotService } from '@repositories/ballot/period-ballot.service';
import { EventService } from '@repositories/event/event.service';
import { isPollRunning } from '@repositories/event/meeting-status';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { ownModels } from '@repositories/filofax/own-models';
import { combineLatest, map, type Observable, switchMap } from 'rxjs';
import { meetingReminder } from './meeting-reminder';

/** A meeting that waits for an answer. */
export interface MeetingReminder {
  readonly eventId: string;
  readonly name: string;
  readonly text: string;
}

/** The user's meetings that wait for an answer. */
@Injectable({ providedIn: 'root' })
export class MeetingRemindersService {
  private readonly events = inject(EventService);
  private readonly ballots = inject(PeriodBallotService);
  private readonly time = inject(CurrentTimeFacade);

  /**
   * Nothing is emitted until the account, the meetings and the ballot map have each arrived once.
   */
  readonly reminders: Observable<readonly MeetingReminder[]> = combineLatest([
    inject(AccountService).account,
    ownModels(inject(FilofaxService).events, (ids) => this.events.eventModelArray(ids, true)),
  ]).pipe(
    switchMap(([account, { array: meetings }]) => {
      // All in one call. They tell of a time that came after the user's votes.
      const polls = meetings.filter(isPollRunning).map(({ eventId }) => eventId);
      return this.ballots.ballotMap(polls, true).pipe(
        map((ballots) =>
          meetings.flatMap((meeting) => {
            // A meeting without a running poll has no ballot here, so `get` gives undefined, which
            // `meetingReminder` accepts. The time is read anew for each meeting whenever the list
            // is computed.
            const text = meetingReminder(meeting, account?.accountId ?? '', this.time.now, ballots.get(meeting.eventId));
            return text ? { eventId: meeting.eventId, name: meeting.name, text } : [];
          }),
        ),
      );
    }),
  );
}

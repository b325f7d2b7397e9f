import { inject, Injectable } from '@angular/core';
import { AccountService } from '@repositories/account/account.service';
import { EventService } from '@repositories/event/event.service';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { ownModels } from '@repositories/filofax/own-models';
import { combineLatest, map, type Observable } from 'rxjs';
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

  readonly reminders: Observable<readonly MeetingReminder[]> = combineLatest([
    inject(AccountService).account,
    ownModels(inject(FilofaxService).events, (ids) => this.events.eventModelArray(ids, true)),
  ]).pipe(
    map(([account, meetings]) =>
      meetings.array.flatMap((meeting) => {
        const text = meetingReminder(meeting, account?.accountId ?? '');
        return text ? { eventId: meeting.eventId, name: meeting.name, text } : [];
      }),
    ),
  );
}

import { TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { ChatId } from '@core/ids/chat-id';
import { StatusArray } from '@core/store/status-array';
import { ClockService } from '@core/time/clock.service';
import { ReferenceDate } from '@core/time/reference-date';
import { HOUR } from '@core/time/time-units';
import type { InvitationItem } from '@features/chat/shared/chat-view';
import { EventInvitationBlurbComponent } from '@features/chat/shared/messages/event-invitation-blurb.component';
import { StreakContainerComponent } from '@features/chat/shared/messages/streak-container.component';
import { meetingReminder } from '@navigation/user-menu/meeting-reminder';
import { ballotOf } from '@repositories/ballot/ballot';
import type { BallotJson } from '@repositories/ballot/ballot.api';
import { type BallotModel, PeriodBallotService } from '@repositories/ballot/period-ballot.service';
import { BlurbType } from '@repositories/chat/blurb-type';
import type { EventJson } from '@repositories/event/event.api';
import type { EventModel } from '@repositories/event/event.service';
import { EventType } from '@repositories/organization/event-type';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { of } from 'rxjs';
import { meetingView } from './detail/meeting-view';
import { calendarEventView } from './list/calendar-event-view';
import { calendarRows } from './list/calendar-rows';
import { DeclinePollDialogComponent } from './shared/decline-poll-dialog.component';
import { eventsOf } from './shared/events.testing';
import { UpcomingCalendarEventsService } from './shared/upcoming-calendar-events.service';

const now = new Date();
const at = (hours: number) => ({ start: now.getTime() + hours * HOUR, end: now.getTime() + (hours + 1) * HOUR });
const upcoming = { busy: new StatusArray([], 'COMPLETE') };
const options = [at(25), at(48)];

function ballotWith(votes: BallotJson['votes'], isOpen: boolean): BallotModel {
  const json: BallotJson = { eventId: 'meeting', mtime: 1, ballotType: 'PERIOD', isOpen, roaster: options, votes };
  return { ...ballotOf(json), isNormal: () => true } as BallotModel;
}

/** What Anna reads on the page of a meeting, beside her name there, in her calendar, in the chat, and in the user menu. */
async function wordsFor(json: Partial<EventJson>, votes?: BallotJson['votes']) {
  const ballot = votes && ballotWith(votes, json.eventState !== 'OVERDUE');
  TestBed.configureTestingModule({
    imports: [MatIconTestingModule],
    providers: [
      { provide: UpcomingCalendarEventsService, useValue: { eventsAndEnrollments: of(upcoming) } },
      { provide: PeriodBallotService, useValue: { ballotModel: () => of(ballot) } },
    ],
  });
  TestBed.overrideComponent(StreakContainerComponent, { set: { imports: [], template: '<ng-content />' } });
  const event = eventsOf({ meeting: { period: votes ? undefined : at(25), dueDate: Date.now() + 2 * HOUR, ...json } })[0]!;
  const page = pageOf(event, ballot);
  const row = calendarRows([event], now, TestBed.inject(ClockService).here).find((it) => it.kind === 'EVENT')!;
  const calendar = calendarEventView(row, { upcoming, accountId: 'anna', ballots: new Map(ballot && [['meeting', ballot]]), now });
  return [
    [page.request, page.displayState, page.badge?.message].filter((it) => it && it !== 'NONE').join(' | '),
    page.participants.find(({ accountId }) => accountId === 'anna')?.reply.replace('Reply.', ''),
    [calendar.poll, calendar.badge?.message, calendar.badge?.request].filter(Boolean).join(' '),
    [...(await cardOf()).querySelectorAll('.foot > :not(button), .answers button')].map(textOf).join(', '),
    meetingReminder(event, 'anna', now, ballot),
  ];
}

function pageOf(event: EventModel, ballot: BallotModel | undefined) {
  return meetingView({
    ...{ event, ballot, upcoming, accountId: 'anna', isLoggedIn: true, contacts: new Map(), now: new ReferenceDate(now) },
    ...{
      vendor: undefined,
      organization: undefined,
      spot: undefined,
      location: undefined,
      origin: undefined,
      isReschedulingEnabled: false,
    },
  });
}

async function cardOf(): Promise<HTMLElement> {
  const fixture = TestBed.createComponent(EventInvitationBlurbComponent);
  const blurb = {
    eventId: 'meeting',
    blurbType: BlurbType.EVENT_INVITATION,
    eventType: EventType.GENERIC,
    chatId: ChatId.fromGroupId('crew'),
  };
  fixture.componentRef.setInput('item', {
    modelType: 'EVENT_INVITATION',
    blurb,
    sender: {},
    displayStyle: 'WIDE',
  } as unknown as InvitationItem);
  await fixture.whenStable();
  await fixture.whenStable();
  return fixture.nativeElement;
}

const textOf = (element: Element) => element.textContent.replace(/\s+/g, ' ').trim();

const own = { creator: 'anna', admins: ['anna'], iAmAdmin: true };
const withBen = { ...own, admins: ['anna', 'ben'] };
const poll = { eventState: 'VOTING' } as const;
const atBooth = { eventType: 'BOOTH', orgId: 'expo' } as const;

it.each<[string, Partial<EventJson>, BallotJson['votes'] | undefined, readonly (string | undefined)[]]>([
  [
    'an invitation',
    { rsvp: { ben: 'YES', anna: 'NONE', sam: 'NONE' } },
    undefined,
    [
      'Please answer this invitation! | PENDING_REPLY | You seem to have time',
      'NONE',
      'You seem to have time + Please confirm!',
      'You seem to have time + Please confirm!, Decline, Accept',
      'Answer invitation',
    ],
  ],
  [
    'an own meeting that others have to answer',
    { ...own, rsvp: { anna: 'YES', ben: 'YES', sam: 'NONE' } },
    undefined,
    ['ATTENDING | Waiting for confirmation', 'YES', 'Waiting for confirmation', 'Waiting for confirmation', undefined],
  ],
  [
    'an own meeting that a second organiser has moved',
    { ...withBen, rsvp: { anna: 'NONE', ben: 'YES', sam: 'NONE' } },
    undefined,
    [
      'Your meeting was moved, please answer! | PENDING_REPLY | You seem to have time',
      'NONE',
      'You seem to have time + Please confirm!',
      'You seem to have time + Please confirm!, Decline, Accept',
      'Confirm rescheduling',
    ],
  ],
  [
    'a meeting that the user has moved as its second organiser',
    { admins: ['ben', 'anna'], iAmAdmin: true, rsvp: { anna: 'YES', ben: 'NONE', sam: 'NONE' } },
    undefined,
    ['ATTENDING | Waiting for confirmation', 'YES', 'Waiting for confirmation', 'Waiting for confirmation', undefined],
  ],
  [
    'an own meeting that some have declined, and nobody is left to answer',
    { ...own, rsvp: { anna: 'YES', ben: 'YES', sam: 'NO' } },
    undefined,
    ['ATTENDING | Meeting confirmed', 'YES', 'Meeting confirmed', 'Meeting confirmed', undefined],
  ],
  [
    'an own meeting that all others have declined',
    { ...withBen, rsvp: { anna: 'NONE', ben: 'NO', sam: 'NO' } },
    undefined,
    ['CANCELED | Meeting cancelled', 'NONE', 'Meeting cancelled', 'Meeting cancelled', undefined],
  ],
  [
    'an own meeting with an exhibitor, whose staff member has declined',
    { ...withBen, ...atBooth, rsvp: { anna: 'YES', ben: 'NO' } },
    undefined,
    ['ATTENDING | Confirmed meeting', 'YES', 'Meeting confirmed', 'Meeting confirmed', undefined],
  ],
  [
    'a meeting with an exhibitor that its visitor has declined',
    { ...atBooth, admins: ['ben', 'anna'], rsvp: { ben: 'NO', anna: 'YES' } },
    undefined,
    ['CANCELED | Meeting cancelled', 'YES', 'Meeting cancelled', 'Meeting cancelled', undefined],
  ],
  [
    'an own meeting for which another time was proposed',
    { ...own, rsvp: { anna: 'NONE', ben: 'YES' }, counterProposal: { initiator: 'ben', initialPeriod: at(5) } },
    undefined,
    [
      ' has proposed a new meeting time, please answer! | PENDING_REPLY | You seem to have time',
      'NONE',
      'You seem to have time + Please confirm!',
      'You seem to have time + Please confirm!, Decline, Counter-proposal, Accept',
      'Confirm rescheduling',
    ],
  ],
  [
    'an open vote',
    { ...poll, rsvp: { ben: 'YES', anna: 'NONE', sam: 'NONE' } },
    [{ ben: 'YES' }, { ben: 'YES' }],
    ['Please answer this poll!', 'NONE', 'VOTE', 'Please reply within 119 minutes, Decline, Answer poll', 'Answer meeting poll'],
  ],
  [
    'an open vote in which the user has voted',
    { ...poll, rsvp: { ben: 'YES', anna: 'MAYBE', sam: 'NONE' } },
    [
      { ben: 'YES', anna: 'MAYBE' },
      { ben: 'YES', anna: 'NO' },
    ],
    ['', 'VOTED', 'RUNNING', 'You have voted', undefined],
  ],
  [
    'an open vote that the user has declined',
    { ...poll, rsvp: { ben: 'YES', anna: 'NO', sam: 'NONE' } },
    [
      { ben: 'YES', anna: 'NO' },
      { ben: 'YES', anna: 'NO' },
    ],
    ['You have declined', 'NO', 'RUNNING You have declined', 'You have declined', undefined],
  ],
  [
    'a time that came after the vote',
    { ...poll, rsvp: { ben: 'YES', anna: 'YES', sam: 'NONE' } },
    [{ ben: 'YES', anna: 'YES' }, { ben: 'YES' }],
    ['Please answer this poll!', 'VOTED', 'VOTE', 'Please reply within 119 minutes, Decline, Answer poll', 'Answer meeting poll'],
  ],
  [
    'an own vote',
    { ...poll, ...own, rsvp: { anna: 'YES', ben: 'NONE', sam: 'NONE' } },
    [{ anna: 'YES' }, { anna: 'YES' }],
    ['', 'VOTED', 'RUNNING', '', undefined],
  ],
  [
    'an own vote to which a second organiser has added a time',
    { ...poll, ...withBen, rsvp: { anna: 'YES', ben: 'YES', sam: 'NONE' } },
    [{ anna: 'YES' }, { ben: 'YES' }],
    ['Please answer this poll!', 'VOTED', 'VOTE', 'Please reply within 119 minutes, Decline, Answer poll', 'Answer meeting poll'],
  ],
  [
    'an own vote in which nobody else can come',
    { ...poll, ...own, rsvp: { anna: 'YES', ben: 'NO', sam: 'NO' } },
    [
      { anna: 'YES', ben: 'NO', sam: 'NO' },
      { anna: 'YES', ben: 'NO', sam: 'NO' },
    ],
    ['You cannot meet at these times. Try another one!', 'VOTED', 'RUNNING', '', undefined],
  ],
  [
    'an own vote that has ended without a time',
    { ...own, eventState: 'OVERDUE', rsvp: { anna: 'YES', ben: 'NO', sam: 'NONE' } },
    [
      { anna: 'YES', ben: 'NO' },
      { anna: 'YES', ben: 'NO' },
    ],
    ['You cannot meet at these times. Try another one!', 'VOTED', 'ENDED', 'Poll closed', undefined],
  ],
  [
    'a vote of others that has ended without a time',
    { eventState: 'OVERDUE', rsvp: { ben: 'YES', anna: 'NO', sam: 'NONE' } },
    [
      { ben: 'YES', anna: 'NO' },
      { ben: 'YES', anna: 'NO' },
    ],
    ['', 'NO', 'ENDED', 'Poll closed', undefined],
  ],
])('Every place says the same of %s', async (_, json, votes, words) => {
  expect(await wordsFor(json, votes)).toEqual(words);
});

it('Whoever declines a vote in the chat can say why', async () => {
  await wordsFor({ ...poll, rsvp: { ben: 'YES', anna: 'NONE', sam: 'NONE' } }, [{ ben: 'YES' }, { ben: 'YES' }]);
  const open = vi.spyOn(TestBed.inject(DialogService), 'open').mockReturnValue({} as never);
  const buttons = (await cardOf()).querySelectorAll<HTMLButtonElement>('.answers button');
  [...buttons].find((it) => textOf(it) === 'Decline')?.click();
  expect(open).toHaveBeenCalledWith(DeclinePollDialogComponent, expect.objectContaining({ data: 'meeting' }));
});

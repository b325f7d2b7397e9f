import { TestBed } from '@angular/core/testing';
import { LoginService } from '@core/session/login.service';
import { TimedPeriod } from '@core/time/period.api';
import { EventService } from '@repositories/event/event.service';
import { MeetingReply } from '@repositories/event/read-meeting';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { of } from 'rxjs';
import { InvitationReplyService } from './invitation-reply.service';

const at = (hour: number) => TimedPeriod.fromStartDate(new Date(2026, 5, 18, hour), 30);
const moved = { counterProposal: { initiator: 'sam', initialPeriod: at(12) }, period: at(13) };
const { YES, NO } = MeetingReply;

it.each([
  ['declines another time', moved, ['anna', 'sam'], NO, true],
  [
    'declines the time that they have proposed',
    { ...moved, counterProposal: { initiator: 'anna', initialPeriod: at(12) } },
    ['anna', 'sam'],
    NO,
    false,
  ],
  ['accepts it', moved, ['anna', 'sam'], YES, false],
  ['declines it while others still meet', moved, ['anna', 'sam', 'ben'], NO, false],
  ['declines a first invitation', { period: at(12) }, ['anna', 'sam'], NO, false],
  ['declines what is back at its first time', { ...moved, period: at(12) }, ['anna', 'sam'], NO, false],
])('Whoever %s learns before whether that ends a meeting that was planned', async (_, event, people, reply, isAsked) => {
  const rsvp = vi.fn(() => of(undefined));
  const open = vi.fn(() => of(false));
  const model = { isNormal: () => true, rsvp: new Map(people.map((id) => [id, YES])), ...event };
  const fakes = [
    [LoginService, { accountId: () => 'anna' }],
    [EventService, { eventModel: () => of(model), rsvp }],
    [GenericDialogService, { open }],
    [ErrorNotificationService, { follow: async () => true }],
  ] as const;
  TestBed.configureTestingModule({ providers: fakes.map(([provide, useValue]) => ({ provide, useValue })) });
  expect(await TestBed.inject(InvitationReplyService).reply('coffee', reply)).toBe(!isAsked);
  expect([open.mock.calls.length, rsvp.mock.calls.length]).toEqual(isAsked ? [1, 0] : [0, 1]);
});

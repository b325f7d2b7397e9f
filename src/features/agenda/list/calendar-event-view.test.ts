/*
 * Checks two functions behind a calendar row: calendarEventView, which tells how a meeting stands,
 * and nameAtMatch, which shortens a long name. The first table builds an event, turns it into a
 * row and squeezes confirmation, poll and badge into one line of text to compare. The user is anna
 * throughout, and a second event supplies the busy time.
 */
import { StatusArray } from '@core/store/status-array';
import { Clock } from '@core/time/clock';
import { testTimeZone } from '@core/time/test-start.testing';
import type { EventJson } from '@repositories/event/event.api';
import { calendarEventView, nameAtMatch } from './calendar-event-view';
import { calendarRows } from './calendar-rows';
import { eventsOf } from '../shared/events.testing';

const now = new Date();
const clock = new Clock(testTimeZone, 'en-GB');
/**
 * Counts from now and lasts 30 minutes: at(-60) ended half an hour ago.
 */
const at = (minutes: number) => ({ start: now.getTime() + minutes * 60_000, end: now.getTime() + (minutes + 30) * 60_000 });
const [invited, declined] = [{ ben: 'YES', anna: 'NONE' } as const, { ben: 'NO', anna: 'YES' } as const];
const poll: Partial<EventJson> = { eventState: 'VOTING', dueDate: now.getTime() + 86_400_000 };

// The same period at(-60) gives no badge by itself, but one as soon as the state is PAST.
// Cancelling by state leaves the meeting confirmed, while a refusal by the other makes it open.
it.each<[string, Partial<EventJson>, string]>([
  ['that both have accepted', { period: at(60) }, 'confirmed: Meeting confirmed'],
  ['to which the user is invited', { period: at(60), rsvp: invited }, 'open: You seem to have time + Please confirm!'],
  ['at the time of another one', { period: at(90), rsvp: invited }, 'open: You do not seem to have time'],
  ['that has just ended', { period: at(-60), rsvp: invited }, 'open: '],
  ['that is over', { period: at(-60), eventState: 'PAST' }, 'confirmed: You attended'],
  ['that the other has declined', { period: at(60), rsvp: declined }, 'open: Meeting cancelled'],
  ['that was cancelled', { period: at(60), eventState: 'CANCELED' }, 'confirmed: Meeting cancelled'],
  ['whose time the user has to vote on', { ...poll, rsvp: invited }, 'open: VOTE'],
  ['whose time the user has voted on', poll, 'open: RUNNING'],
  ['for which no time was chosen', { ...poll, eventState: 'OVERDUE', rsvp: invited }, 'open: ENDED'],
])('The calendar says how a meeting stands %s', (_, json, status) => {
  // The other event runs from minute 100 to 130. A meeting at(60) ends at 90 and is clear of it,
  // one at(90) ends at 120 and overlaps.
  const [event, other] = eventsOf({ meeting: json, other: { period: at(100) } });
  const row = calendarRows([event!], now, clock).find((it) => it.kind === 'EVENT')!;
  const busy = new StatusArray([{ eventId: 'other', period: other!.period! }], 'COMPLETE');
  const { isConfirmed, poll, badge } = calendarEventView(row, { upcoming: { busy }, accountId: 'anna', now: new Date() });
  const words = [poll, badge?.message, badge?.request].filter(Boolean).join(' ');
  expect(`${isConfirmed ? 'confirmed' : 'open'}: ${words}`).toBe(status);
});

// For "harbour" 31 characters come before the match. Whole words are cut until at most 15 are
// left, which happens at "house" with 13. The name with "schiff" stays whole because just 10
// characters precede the match, and "Dinner by the old harbour" because its 25 characters are
// below the 30 of a long name.
it.each([
  ['harbour', 'Dinner at the old house by the harbour', '...house by the harbour'],
  ['HOUSE', 'Dinner at the old house by the harbour', '...at the old house by the harbour'],
  ['dinner', 'Dinner at the old house by the harbour', 'Dinner at the old house by the harbour'],
  ['nowhere', 'Dinner at the old house by the harbour', 'Dinner at the old house by the harbour'],
  ['harbour', 'Dinner by the old harbour', 'Dinner by the old harbour'],
  ['schiff', 'Donaudampfschifffahrtsgesellschaft', 'Donaudampfschifffahrtsgesellschaft'],
])('A name that was found by "%s" begins near the match', (word, name, shown) => expect(nameAtMatch(name, [word])).toBe(shown));

/*
 * Runs `meetingReminder` for the user 'anna', without a ballot, over one row for each kind of
 * meeting; undefined as the expected label means that no reminder is due.
 */
import { EventState } from '@repositories/event/event-readers';
import type { EventModel } from '@repositories/event/event.service';
import { MeetingReply } from '@repositories/event/read-meeting';
import { meetingReminder } from './meeting-reminder';

/**
 * Must not win over a running poll: the row that has both expects the poll's label.
 */
const counterProposal = { initiator: 'ben' };

it.each([
  ['an invitation', {}, 'Answer invitation'],
  ['a poll', { isTimePoll: true, eventState: EventState.VOTING }, 'Answer meeting poll'],
  ['a poll about another time', { isTimePoll: true, eventState: EventState.VOTING, counterProposal }, 'Answer meeting poll'],
  ['another time', { counterProposal }, 'Confirm rescheduling'],
  ['a meeting that is over', { eventState: EventState.PAST }, undefined],
  ['a cancelled meeting', { eventState: EventState.CANCELED }, undefined],
  ['an answered invitation', { rsvp: new Map([['anna', MeetingReply.MAYBE]]) }, undefined],
  ['a meeting of others', { rsvp: new Map([['ben', MeetingReply.NONE]]) }, undefined],
])('reminds of %s, if it waits for the user', (_, fields, text) => {
  // The row is spread last, so its `rsvp` replaces the whole map: in 'a meeting of others' anna
  // has no entry left.
  const meeting = { rsvp: new Map([['anna', MeetingReply.NONE]]), eventState: EventState.SCHEDULED, isTimePoll: false, ...fields };
  expect(meetingReminder(meeting as unknown as EventModel, 'anna', new Date())).toBe(text);
});

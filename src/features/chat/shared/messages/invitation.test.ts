/*
 * Runs invitationText over a table of event types, poll flags and blurb types, and compares the
 * HTML of each sentence.
 */
import { log } from '@core/log/logger';
import { BlurbType } from '@repositories/chat/blurb-type';
import { EventType } from '@repositories/organization/event-type';
import { invitationText } from './invitation-text';

const { EVENT_INVITATION: group, PAIR_EVENT_INVITATION: pair } = BlurbType;
it.each([
  [EventType.GENERIC, true, group, 'A&amp;B started a <em>meeting</em> poll.'],
  [EventType.GENERIC, false, pair, 'A&amp;B sent an <em>invitation</em>.'],
  [EventType.VIDEOCALL, false, group, 'A&amp;B created a <em>video call</em>.'],
  [EventType.VIDEOCALL, true, pair, 'A&amp;B started a <em>video call</em> request.'],
  [EventType.SPOT, true, pair, 'A&amp;B started a <em>meeting</em> request.'],
  [EventType.PHONE_BOOTH, false, pair, 'A&amp;B booked a video call <em>invitation</em>'],
  [EventType.VIP_SPOT, false, pair, 'A&amp;B has applied for <em>Expo &lt;1&gt;</em>.'],
  [EventType.INTERVIEW, false, pair, 'A&amp;B sent an <em>invitation</em>.'],
])('names an invitation: %s, poll %s, %s', (eventType, isPoll, blurbType, html) => {
  // INTERVIEW has no sentence of its own and logs a warning, which is kept out of the test output
  // here.
  vi.spyOn(log, 'warn').mockReturnValue();
  // Name and org contain characters that must come out escaped. The bdi tags are removed first, so
  // that the table stays readable.
  expect(invitationText({ blurbId: 'b', blurbType, eventType, isPoll }, 'A&B', 'Expo <1>').replace(/<\/?bdi>/g, '')).toBe(html);
});

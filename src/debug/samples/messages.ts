/*
 * Builds one long chat from three lists: what people write, an invitation to each sample meeting,
 * and reports of events, members and calls. They are joined in that order, and only then does each
 * entry get its id, author and time. An entry's position decides its id and time, so inserting one
 * shifts all that follow.
 */
import { MINUTE } from '@core/time/time-units';
import type { BlurbJson } from '@repositories/chat/chat.api';
import type { BlurbTypeJson } from '@repositories/chat/blurb-type';
import type { EventJson } from '@repositories/event/event.api';
import { at, events, unreadableEvents } from './events';
import { people } from './people';

const { host, guest, assistant } = people;
const paragraph = 'We have two empty depots near the ring road, and nobody to run them. ';
/**
 * Makes the sample email long, and the first row is also its preview. The rows go into HTML as
 * they are, so they have to stay plain text.
 */
const lines = Array.from({ length: 24 }, (_, i) => `Row ${i + 1}: a crate of apples, to be at the ring road before six.`);

/**
 * Only the type is required. Id, author and time are added at the end, where the content is spread
 * last, so a time given here would win.
 */
type Content = { readonly blurbType: BlurbTypeJson } & Partial<BlurbJson>;

/**
 * Makes one content for each type, all linked to the same meeting. It asks for three fields only,
 * so that meetings without a full record can be passed as well.
 */
function about(
  { eventId, eventType, period }: Pick<EventJson, 'eventId' | 'eventType' | 'period'>,
  ...blurbTypes: readonly BlurbTypeJson[]
): readonly Content[] {
  // A meeting without a period counts as a poll: true for pollEvent, false for ageScheduled.
  const meeting = { linkId: { idType: 'EVENT', identifier: eventId }, eventType, isPoll: !period };
  return blurbTypes.map((blurbType) => ({ ...meeting, blurbType }));
}

/**
 * Works out the differences, so that they can't contradict the two lists. From [assistant, host]
 * to [host, guest], added is [guest] and removed is [assistant]; host is in neither.
 */
function members(oldMembers: readonly string[], newMembers: readonly string[]): Content {
  const added = newMembers.filter((id) => !oldMembers.includes(id));
  const removed = oldMembers.filter((id) => !newMembers.includes(id));
  return { blurbType: 'SYS_CHANGE_MEMBERS', oldMembers, newMembers, added, removed };
}

/**
 * Thirteen entries, of which the last three lack details such as filename, url or subject, so
 * whatever draws messages has to cope without them. The image has the same 16:9 shape in both
 * sizes, and the complete file measures 24 × 2^20 = 25,165,824 bytes.
 */
const written: readonly Content[] = [
  { blurbType: 'TEXT', preview: `I liked your question about shared depots. ${paragraph}` },
  { blurbType: 'TEXT', preview: 'Tomorrow at *nine*, then:\n- the route maps\n- the _night_ timetable\n\n> Coffee is on the city.' },
  { blurbType: 'TEXT', preview: '👍🎉' },
  { blurbType: 'TEXT', preview: 'x'.repeat(400) },
  { blurbType: 'TEXT', preview: 'مرحبا، هل نلتقي غدا؟\nSee you there' },
  {
    ...{ blurbType: 'IMAGE', caption: 'The depot at four in the morning', isOriginal: true },
    ...{ mobileWidth: 320, mobileHeight: 180, desktopWidth: 640, desktopHeight: 360 },
  },
  { blurbType: 'VIDEO', caption: 'Look at the night shift' },
  {
    ...{ blurbType: 'FILE', caption: 'The maps', filename: 'route-maps.pdf', fileType: 'BINARY', mimeType: 'application/pdf' },
    size: 24 * 2 ** 20,
  },
  {
    ...{ blurbType: 'LINK', preview: 'Our plan: https://example.test/depots. Questions to depots@example.test' },
    ...{ url: 'https://example.test/depots', domain: 'example.test', title: 'Shared depots for the last mile' },
    description: 'Four haulers, two halls and one timetable: what a year of sharing has shown.',
    imageUrl: '/sample/media/photos/depot.jpg',
  },
  {
    ...{ blurbType: 'EMAIL', subject: 'Timetable of the night deliveries', isReply: true, hasAttachments: false, preview: lines[0] },
    fulltext: `<div class="msg_div">${lines.map((it) => `<p class="msg_p">${it}</p>`).join('')}</div>`,
  },
  // Lists bring these without the rest.
  { blurbType: 'FILE', caption: 'A file of which the rest still loads' },
  { blurbType: 'LINK', preview: 'A link of which the rest still loads' },
  { blurbType: 'EMAIL', preview: '<div class="msg_div"><p class="msg_p">An email of which the rest still loads</p></div>' },
];

/**
 * map returns an array of unknown length, and the cast restores the three. The compiler won't
 * notice if the two sides stop matching, so keep their order and number the same.
 */
const [hostId, guestId, assistantId] = [host, guest, assistant].map(({ accountId }) => accountId) as [string, string, string];

/**
 * The member changes cover a swap, two people joining and two leaving. Of the two moves, only the
 * second has a new start time. The long run of types is about pollEvent, so all of those have
 * isPoll set.
 */
const reported: readonly Content[] = [
  members([assistantId, hostId], [hostId, guestId]),
  members([hostId], [hostId, assistantId, guestId]),
  members([hostId, assistantId, guestId], [hostId]),
  { blurbType: 'SYS_PERIOD_MOVE', eventType: 'GENERIC', periodType: 'INSTANT' },
  { blurbType: 'SYS_PERIOD_MOVE', eventType: 'GENERIC', periodType: 'MULTI_DAY', newStartTime: at(13) },
  { blurbType: 'SYS_EVENT_RSVP', reply: 'YES' },
  { blurbType: 'SYS_PHONE_ACCEPTED' },
  { blurbType: 'SYS_PHONE_DECLINED' },
  { blurbType: 'SYS_PHONE_MISSED' },
  { blurbType: 'PHONE_USER', phoneId: 'debugCall' },
  ...about(
    events.pollEvent,
    ...(['PAIR_EVENT_SCHEDULED', 'PAIR_EVENT_COUNTER_PROPOSAL', 'PAIR_EVENT_AUTO_BALLOT_CHANGE', 'PAIR_EVENT_RSVP'] as const),
    ...(['PAIR_EVENT_LOCATION', 'PAIR_EVENT_AUTO_LOCATION', 'PAIR_EVENT_LOCATION_UNAVAIL', 'PAIR_EVENT_CANCEL'] as const),
    ...(['PAIR_EVENT_AUTO_CANCEL', 'PAIR_EVENT_EXPIRED', 'PAIR_EVENT_REMINDER'] as const),
  ),
  ...about(events.videoPollEvent, 'PAIR_EVENT_REMINDER'),
  { blurbType: 'UNKNOWN' },
];

/**
 * Only the ids are known for these, so the type is filled in here. Having no period, they count as
 * polls.
 */
const unreadable = Object.keys(unreadableEvents).map((eventId) => ({ eventId, eventType: 'GENERIC' as const }));
/**
 * Nine meetings and two unreadable ones give eleven invitations. They follow the thirteen written
 * messages, so the first is debugMessage13, at 13 minutes past yesterday's 10:30.
 */
const invitations = [...Object.values(events), ...unreadable].flatMap((event) => about(event, 'PAIR_EVENT_INVITATION'));

/** A message of each kind, the oldest first. */
export const messages: readonly BlurbJson[] = [...written, ...invitations, ...reported].map((content, i) => ({
  ...{ blurbId: `debugMessage${i}`, accountId: hostId, time: at(-1) + i * MINUTE },
  ...content,
}));

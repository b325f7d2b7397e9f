/*
 * Serves two kinds of calendar: the agenda or a single event of an account, opened by a pass in
 * the address, and the public programme of an event. Both routes select the sessions or meetings
 * to show, turn each into a CalendarEntry, and leave the file format to calendarFile. Sessions and
 * meetings come together in entry, which picks the texts for a reader and joins the places.
 */
import type { FastifyInstance } from 'fastify';
import type { PeriodJson } from '../../../src/core/time/period.api';
import { recordsIn } from '../../records/entities';
import { present, type Reader, translate } from '../../records/present';
import type { Backend } from '../../server/backend';
import { type Caller, callerWith, refuse } from '../../server/protocol';
import { sendFile } from '../../server/send-file';
import { findEvent, invitationOf, profileIdOf } from '../../records/event-access';
import { asRead } from '../accounts/blocks';
import { online } from '../emails/system-mails';
import { findMeeting, isHost, isMember } from '../meetings/meeting-access';
import { reservedPlace } from '../meetings/meeting-place';
import { stateOf, takesPlace } from '../meetings/meeting-state';
import type { Meeting } from '../meetings/meetings.data';
import { visibleSession } from '../programme/session-access';
import type { Session } from '../programme/sessions.data';
import { hasSeat } from '../seats/seats';
import { type CalendarEntry, calendarFile } from './calendar-file';

interface OwnCalendar {
  readonly Params: { readonly accountId: string; readonly pass: string; readonly file: string };
}

interface OrgCalendar {
  readonly Params: { readonly orgId: string; readonly locale: string };
  readonly Querystring: { readonly hyperlink?: string };
}

/** From the room to the city, as far as they are known. */
type Places = readonly (string | null | undefined)[];

/** Serves calendar files, which other programs fetch without a session token. */
export function serveCalendars(app: FastifyInstance, backend: Backend): void {
  // routeOptions.url is the route's pattern with its placeholders, so the path given to sendFile
  // does not contain the pass.
  app.get<OwnCalendar>('/ical/:accountId/:pass/:file', ({ params, routeOptions }, reply) =>
    sendFile(reply, backend, { path: routeOptions.url! }, () => {
      const { accountId, pass, file } = params;
      const owner = backend.world.account.get(accountId);
      // An unknown account, a disabled one and a wrong pass get the same answer, which does not
      // tell them apart.
      if (!owner || owner.isDisabled || pass !== backend.tokens.calendarPass(accountId)) throw refuse('NOT_FOUND');
      const caller = callerWith({ accountId, scope: ['LOGIN'] }, backend);
      return calendarFile(file === 'mivora.ics' ? agenda(caller) : [entryOf(caller, file)]);
    }),
  );

  /** The public programme. The event itself may be closed to those who have neither a token nor an invitation. */
  app.get<OrgCalendar>('/api/v1/org/ical/:orgId/:locale', ({ params, query, headers, routeOptions }, reply) =>
    sendFile(reply, backend, { path: routeOptions.url!, authorization: headers.authorization }, (caller) => {
      const { orgId, locale } = params;
      // The invitation has to be for this very event. Without one, findEvent is called just for
      // its refusal, and its result is not needed.
      const isInvited = !!query.hyperlink && invitationOf(caller, { hyperlink: query.hyperlink }).orgId === orgId;
      if (!isInvited) findEvent(caller, orgId);
      const sessions = recordsIn(backend.world.session, orgId).filter((it) => it.orgIsPublic && it.orgIsPublished && !it.isInviteRequired);
      // The reader takes its language from the address, as this calendar can be fetched without an
      // account.
      return calendarFile(sessions.map((session) => sessionEntry(caller, session, { world: backend.world, language: locale })));
    }),
  );
}

/** The sessions in which the caller has a seat or speaks, and their meetings. */
function agenda(caller: Caller): readonly CalendarEntry[] {
  const { account, world } = caller;
  const profileId = profileIdOf(account.id);
  const isOwn = ({ eventId, speakers }: Session) => hasSeat(world, eventId, profileId) || !!speakers?.includes(profileId);
  // Meetings without a period must be left out, because meetingEntry throws for them and a single
  // one would fail the whole file. Declined ones are dropped too.
  const meetings = [...world.meeting.values()].filter((it) => it.period && isMember(caller, it) && it.rsvp[account.id] !== 'NO');
  return [
    ...[...world.session.values()].filter(isOwn).map((it) => sessionEntry(caller, it)),
    ...meetings.map((it) => meetingEntry(caller, it)),
  ];
}

/**
 * Sessions are tried first, and any other id is taken for a meeting. Hosts can open a meeting
 * here, though the agenda lists those of members alone.
 */
function entryOf(caller: Caller, eventId: string): CalendarEntry {
  const session = caller.world.session.get(eventId);
  if (session) return sessionEntry(caller, visibleSession(caller, session.orgId, eventId));
  return meetingEntry(caller, findMeeting(caller, eventId, isMember, isHost));
}

function sessionEntry(caller: Caller, session: Session, reader: Reader = caller): CalendarEntry {
  const { course, orgRoomId, orgId } = session;
  const room = caller.world.room.get(orgRoomId ?? '');
  // An online session gets the translated word for online where others get building and city. A
  // missing room is undefined, which entry filters out.
  const places = [
    room && present(room, reader, false).name,
    ...(course === 'ONLINE' ? [translate(reader)(online)] : venueOf(reader, orgId)),
  ];
  return entry(session, session.period, places, reader);
}

function venueOf(reader: Reader, orgId: string): Places {
  const { building, city } = present(reader.world.event.get(orgId)!, reader, false);
  return [building, city];
}

/** A meeting whose time is not decided is in no calendar. One that waits for an answer may not take place. */
function meetingEntry(caller: Caller, meeting: Meeting): CalendarEntry {
  const shown = asRead(caller.account.id, meeting);
  const { period, place, address, rsvp } = shown;
  if (!period) throw refuse('NOT_FOUND');
  const reserved = reservedPlace(caller, meeting);
  // Building and city are added only if a place is reserved and the meeting belongs to an event,
  // as in "Rope loft, for quiet talks, Harbour Hall, Bremen".
  const venue = reserved.length && meeting.orgId ? venueOf(caller, meeting.orgId) : [];
  const found = entry(shown, period, [...reserved, ...venue, place, address], caller);
  // Checked before the open answers, so a meeting that does not take place is CANCELLED even for
  // someone who has yet to answer.
  if (!takesPlace(meeting)) return { ...found, status: 'CANCELLED' };
  const isOpen = ['NONE', 'MAYBE'].includes(rsvp[caller.account.id] ?? '') || stateOf(meeting) === 'SCHEDULED_ONE';
  return isOpen ? { ...found, status: 'TENTATIVE' } : found;
}

/**
 * Empty parts are dropped before joining, so a session without a room shows just building and
 * city. The records spell CANCELED with one L, the calendar format with two.
 */
function entry(event: Session | Meeting, period: PeriodJson, places: Places, reader: Reader): CalendarEntry {
  const { name, description } = present<Pick<Session, 'name' | 'description'>>(event, reader, false);
  return {
    id: event.eventId,
    period,
    title: name ?? '',
    place: places.filter(Boolean).join(', '),
    description: description ?? '',
    status: event.eventState === 'CANCELED' ? 'CANCELLED' : 'CONFIRMED',
  };
}

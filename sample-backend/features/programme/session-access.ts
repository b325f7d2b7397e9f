/*
 * Decides which sessions a caller may see and what they get of each. The lookups for one or all
 * sessions both rely on `maySeeSession`, while `showSession` only shapes the result and checks no
 * access, so callers have to obtain the session through a visible lookup first. The state of a
 * session is worked out from the clock each time it is shown.
 */
import { LectureVideo } from '../../../src/repositories/lecture/read-lecture';
import { renderMarkdown } from '../../records/markdown';
import { recordIn, recordsIn } from '../../records/entities';
import { mayEnter, personId, profileIdOf, rightsOf } from '../../records/event-access';
import { present } from '../../records/present';
import { type Caller, refuse } from '../../server/protocol';
import { hasSeat, isInvited } from '../seats/seats';
import type { Session } from './sessions.data';
import { clock } from '../../server/clock';

/** The sessions that the caller may see. */
export function visibleSessions(caller: Caller, orgId: string): readonly Session[] {
  // Without this, somebody who may not enter would get an empty list instead of a refusal, because
  // the filter drops each session for them.
  if (!mayEnter(caller, orgId)) throw refuse('FORBIDDEN');
  return recordsIn(caller.world.session, orgId).filter((it) => maySeeSession(caller, it));
}

/** One session that the caller may see. */
export function visibleSession(caller: Caller, orgId: string, eventId: string): Session {
  const session = recordIn(caller.world.session, orgId, eventId);
  if (!maySeeSession(caller, session)) throw refuse('FORBIDDEN');
  return session;
}

/**
 * The order of the checks matters. Entry to the event comes first, then organisers, the creator
 * and the speakers see the session whatever its state. Anybody else has to pass each of the
 * remaining checks: publication, tickets, invitation and seat.
 */
export function maySeeSession(caller: Caller, session: Session): boolean {
  const { claims, world } = caller;
  const { eventId, orgId, creator, speakers, autoPublish, excludeTickets } = session;
  const accountId = claims?.accountId ?? '';
  const profileId = profileIdOf(accountId);
  if (!mayEnter(caller, orgId)) return false;
  if (rightsOf(caller, orgId).isOrganiser || creator === accountId || speakers?.includes(profileId)) return true;

  // A proposed session is visible while unpublished, because enrollments decide whether it takes place.
  const isProposed = autoPublish?.mode?.startsWith('ATTENDEES');
  if (!session.orgIsPublished && !isProposed) return false;
  // Tickets in the claims take precedence, even as an empty list; the person's record counts only
  // if the claims have none at all.
  const tickets = claims?.tickets ?? world.person.get(personId(orgId, profileId))?.tickets ?? [];
  // One ticket that is not excluded is enough: if only A is excluded, a holder of A and B still
  // sees the session. The length is checked because `every` is true for an empty list, which would
  // hide the session from people without tickets.
  if (tickets.length && tickets.every((ticket) => excludeTickets?.includes(ticket))) return false;
  if (session.isInviteRequired && !isInvited(world, eventId, profileId)) return false;
  return session.enrollment !== 'VISIBLE_IF_ASSIGNED' || hasSeat(world, eventId, profileId);
}

/** A session as the caller gets it; `source` is for organisers. */
export function showSession(caller: Caller, session: Session, source = false) {
  const accountId = caller.claims?.accountId ?? '';
  const shown = {
    ...session,
    hasWaitlist: undefined,
    progressId: undefined,
    // An organisation's event of this type counts as a session too.
    eventType: 'EventType.GENERIC' as const,
    lectureVideo: LectureVideo.fromOptionalJson(session.lectureVideo),
    eventState: stateOf(session),
    iAmCreator: session.creator === accountId,
    iAmSpeaker: !!session.speakers?.includes(profileIdOf(accountId)),
    iAmAdmin: rightsOf(caller, session.orgId).isOrganiser,
  };
  // The `undefined` values of `withoutSecrets` overwrite the originals. A field merely left out
  // there would keep its value and be sent.
  const allowed = source ? shown : { ...shown, ...withoutSecrets(session, shown.iAmCreator) };
  // The parts are separated from the rest of the collection because each needs `showPart`, which
  // may add HTML.
  const { parts, ...materials } = allowed.partCollection ?? {};
  const partCollection = allowed.partCollection && {
    ...present(materials, caller, source, session.orgId),
    parts: parts?.map((part) => showPart(caller, session.orgId, part, source)),
  };
  // The collection has been presented already, so it is blanked for this call and put back
  // afterwards.
  return { ...present({ ...allowed, partCollection: undefined }, caller, source), eventType: shown.eventType, partCollection };
}

type Part = NonNullable<NonNullable<Session['partCollection']>['parts']>[number];

/** A part's text is sent unchanged. Markdown is indicated by the `descriptionHtml` beside it. */
function showPart(caller: Caller, orgId: string, { descriptionIsMarkdown, ...part }: Part, source: boolean): Part {
  // `present` goes first, so that the HTML is rendered from the very description that is sent
  // beside it.
  const shown = present(part, caller, source, orgId);
  return descriptionIsMarkdown ? { ...shown, descriptionHtml: renderMarkdown(shown.description) } : shown;
}

/** Who has proposed a session knows when it is confirmed. */
function withoutSecrets({ partCollection, autoPublish }: Session, isCreator: boolean): Partial<Session> {
  return {
    orgIsPublic: undefined,
    phoneProvider: undefined,
    autoPublish: isCreator ? autoPublish : undefined,
    audit: undefined,
    partCollection: partCollection && {
      ...partCollection,
      adminDeck: undefined,
      parts: partCollection.parts?.map((part) => ({ ...part, adminDeck: undefined })),
    },
  };
}

/**
 * A cancellation outweighs the clock; any other stored state is ignored. The start belongs to the
 * session and the end does not: from 10:00 to 10:45, it is RUNNING at 10:00 sharp and PAST at
 * 10:45 sharp.
 */
function stateOf({ eventState, period }: Session): Session['eventState'] {
  if (eventState === 'CANCELED') return eventState;
  const now = clock.now();
  if (now < period.start) return 'SCHEDULED';
  return now < period.end ? 'RUNNING' : 'PAST';
}

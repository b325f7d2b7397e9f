/*
 * Serves meetings, from reading and answering to cancelling, and the slots that guests book with
 * exhibitors. Most calls get their meeting from `findMeeting`, which throws unless one of the
 * rights passed to it applies, and hand the changed fields to `save`. That stores a new copy,
 * tells the people concerned and returns the meeting as the caller sees it. Apart from a
 * cancellation, the state follows from times and replies whenever it is needed. Reading and
 * cancelling also accept the id of a session, which is looked up first.
 */
import { randomUUID } from 'node:crypto';
import { Period } from '../../src/core/time/period.api';
import { eventBoothApi } from '../../src/repositories/event/event-booth.api';
import { eventApi, EventJson } from '../../src/repositories/event/event.api';
import { localeOf, present, readEach, rightsOf } from '../entities';
import { mayEdit, visibleExhibitor } from '../exhibitor-access';
import type { PeriodsJson } from '../../src/repositories/event/meeting-fields';
import type { Meeting } from '../meetings';
import { escape } from '../overview';
import { personId } from '../people';
import { Caller, on, refuse } from '../protocol';
import { showSession, visibleSession } from '../session-access';

type Right = (caller: Caller, meeting: Meeting) => boolean;

/**
 * An entry in `rsvp` makes a member, whatever the reply in it; to take part no longer, the entry
 * has to go.
 */
const isMember: Right = ({ account }, { rsvp }) => account.id in rsvp;
const isAdmin: Right = ({ account }, { admins }) => admins.includes(account.id);
const isOpen: Right = (caller, meeting) => meeting.permission === 'OPEN' && isMember(caller, meeting);

/** The caller edits the exhibitor whom it is with. */
const isHost: Right = (caller, { orgVendorId }) => {
  const exhibitor = caller.world.exhibitor.get(orgVendorId ?? '');
  return !!exhibitor && mayEdit(caller, exhibitor);
};

/** One that the caller has one of the rights to. */
function findMeeting(caller: Caller, eventId: string, ...rights: readonly Right[]): Meeting {
  const meeting = caller.world.meeting.get(eventId);
  if (!meeting) throw refuse('NOT_FOUND');
  // One right is enough. The refusals are thrown, so callers can use the result without a check.
  if (!rights.some((isAllowed) => isAllowed(caller, meeting))) throw refuse('FORBIDDEN');
  return meeting;
}

/**
 * Adds what depends on the caller or the moment. These fields go into a copy and are not stored.
 */
function show(caller: Caller, meeting: Meeting): EventJson {
  const { account } = caller;
  const shown: Meeting = {
    ...meeting,
    eventState: stateOf(meeting),
    nextTime: nextTimeOf(meeting),
    memberProfiles: meeting.orgId ? Object.keys(meeting.rsvp) : [],
    iAmCreator: meeting.creator === account.id,
    iAmAdmin: meeting.admins.includes(account.id),
  };
  return present(shown, localeOf(caller), false);
}

/**
 * A meeting with neither a period nor a due date gets 0 and so sorts before all dated ones.
 */
function nextTimeOf({ period, dueDate }: Meeting): number {
  return period ? Period.fromJson(period).start.getTime() : (dueDate ?? 0);
}

/**
 * The order of the checks matters: a cancellation outweighs the times, and the end is tested
 * before the start. A meeting from 10:00 to 10:30 is RUNNING at 10:00 and PAST at exactly 10:30.
 */
function stateOf({ eventState, period, dueDate, rsvp }: Meeting): EventJson['eventState'] {
  if (eventState === 'CANCELED') return eventState;
  const [now, replies] = [Date.now(), Object.values(rsvp)];
  if (!period) return dueDate && dueDate < now ? 'OVERDUE' : replies.length > 2 ? 'VOTING' : 'VOTING_TWO';
  const { start, end } = Period.fromJson(period);
  if (end.getTime() <= now) return 'PAST';
  if (start.getTime() <= now) return 'RUNNING';
  // Two people of whom one has yet to reply count as SCHEDULED_ONE, as does one person alone. YES
  // and NONE give SCHEDULED_ONE, YES and YES give SCHEDULED, and so do three people whatever they
  // replied.
  return replies.length < 2 || (replies.length === 2 && replies.includes('NONE')) ? 'SCHEDULED_ONE' : 'SCHEDULED';
}

/** Keeps a change, and tells those whom it concerns: also who takes part no longer. */
function save(caller: Caller, meeting: Meeting, fields: Partial<Meeting>): { readonly event: EventJson } {
  // A field given as undefined overwrites too: this is how several proposed times clear an earlier
  // period.
  const saved = { ...meeting, ...fields, mtime: Date.now() };
  caller.world.meeting.set(saved.id, saved);
  // The merged replies serve only as the list of whom to tell; the stored meeting has its own.
  tell(caller, { ...saved, rsvp: { ...meeting.rsvp, ...saved.rsvp } });
  return { event: show(caller, saved) };
}

function tell({ world, backend }: Caller, { eventId, orgVendorId, rsvp }: Meeting): void {
  const hosts = world.exhibitor.get(orgVendorId ?? '')?.admins ?? [];
  // The Set tells an exhibitor's admin who also takes part only once.
  for (const accountId of new Set([...Object.keys(rsvp), ...hosts])) {
    backend.channels.tell(accountId, { type: 'EVENT_MAJOR', data: { eventId } });
    backend.channels.tell(accountId, { type: 'FILOFAX_CHANGE', data: {} });
  }
}

on(eventApi.read, ['LOGIN'], ({ eventIdList }, caller) => ({
  eventById: readEach(eventIdList, (id): EventJson => {
    const session = caller.world.session.get(id);
    if (session) return { ...showSession(caller, visibleSession(caller, session.orgId, id)), eventType: 'LECTURE' };
    return show(caller, findMeeting(caller, id, isMember, isHost));
  }),
}));

on(eventApi.update, ['LOGIN'], ({ eventId, name, description, backgroundImage, deleteBackgroundImage }, caller) => {
  const meeting = findMeeting(caller, eventId, isAdmin);
  // No call uploads files yet, so that nobody knows the id of one.
  if (backgroundImage) return refuse('NOT_FOUND');
  // A text left out of the call keeps its present value.
  return save(caller, meeting, {
    nameSource: name ?? meeting.nameSource,
    descriptionSource: description ?? meeting.descriptionSource,
    backgroundImage: deleteBackgroundImage ? null : meeting.backgroundImage,
  });
});

on(eventApi.location, ['LOGIN'], ({ eventId, place, address }, caller) =>
  save(caller, findMeeting(caller, eventId, isAdmin), { place, address }),
);

on(eventApi.dueDate, ['LOGIN'], ({ eventId, dueDate }, caller) => save(caller, findMeeting(caller, eventId, isAdmin), { dueDate }));

on(eventApi.movePeriod, ['LOGIN'], ({ eventId, period }, caller) => save(caller, findMeeting(caller, eventId, isAdmin), { period }));

on(eventApi.selectPeriod, ['LOGIN'], ({ eventId, period }, caller) => {
  const meeting = findMeeting(caller, eventId, isAdmin);
  // Periods are parsed to be compared by value, as two JSON objects are never identical. Without
  // proposals the result is undefined, which is refused too.
  const isProposed = meeting.periodCollection?.periods.some((it) => Period.fromJson(it).equals(Period.fromJson(period)));
  return isProposed ? save(caller, meeting, { period }) : refuse('BAD_REQUEST');
});

on(eventApi.rsvp, ['LOGIN'], ({ eventId, reply }, caller) => {
  const meeting = findMeeting(caller, eventId, isMember);
  // Replaces the caller's own reply and leaves those of the others.
  return save(caller, meeting, { rsvp: { ...meeting.rsvp, [caller.account.id]: reply } });
});

/** Where the meeting is open, whoever takes part may invite others. */
on(eventApi.membership, ['LOGIN'], ({ eventId, addMembers = [], removeMembers = [], addAdmins = [], removeAdmins = [] }, caller) => {
  const isInvitation = !removeMembers.length && !addAdmins.length && !removeAdmins.length;
  // The extra right holds only for a call that does nothing but add members; any other change
  // needs an admin.
  const meeting = findMeeting(caller, eventId, isAdmin, (...args) => isInvitation && isOpen(...args));
  if (!addMembers.every((id) => caller.world.account.has(id))) return refuse('NOT_FOUND');
  // Present replies are spread last, so inviting somebody again who said YES does not reset the
  // reply to NONE.
  const members = Object.entries({ ...Object.fromEntries(addMembers.map((id) => [id, 'NONE'])), ...meeting.rsvp });
  const rsvp = Object.fromEntries(members.filter(([id]) => !removeMembers.includes(id)));
  // Admins have to be members: whoever is removed loses both roles, and a new admin from outside
  // must be in `addMembers` as well.
  const admins = [...new Set([...meeting.admins, ...addAdmins])].filter((id) => id in rsvp && !removeAdmins.includes(id));
  return save(caller, meeting, { rsvp, admins });
});

on(eventApi.leave, ['LOGIN'], ({ eventId }, caller) => {
  const meeting = findMeeting(caller, eventId, isMember);
  const rsvp = Object.fromEntries(Object.entries(meeting.rsvp).filter(([id]) => id !== caller.account.id));
  save(caller, meeting, { rsvp, admins: meeting.admins.filter((id) => id in rsvp) });
  return {};
});

/** Organisers cancel their sessions in the same way. */
on(eventApi.cancel, ['LOGIN'], ({ eventId }, caller) => {
  const { world, backend } = caller;
  const session = world.session.get(eventId);
  if (!session) return save(caller, findMeeting(caller, eventId, isAdmin), { eventState: 'CANCELED' });
  const { orgId } = session;
  if (!rightsOf(caller, orgId).isOrganiser) return refuse('FORBIDDEN');
  const canceled = { ...session, eventState: 'CANCELED' as const, mtime: Date.now() };
  world.session.set(eventId, canceled);
  backend.channels.tellAll({ type: 'LECTURE_CHANGE', data: { orgId, eventId } });
  return { event: { ...showSession(caller, canceled), eventType: 'LECTURE' } };
});

on(eventApi.remove, ['LOGIN'], ({ eventId }, caller) => {
  const meeting = findMeeting(caller, eventId, isAdmin);
  caller.world.meeting.delete(eventId);
  // `tell` works from the record in hand, so people can still be told after the deletion, and
  // whoever then reads the meeting no longer finds it.
  tell(caller, meeting);
  return {};
});

/** Who books proposes one time, or several. */
function timesOf(periodCollection: PeriodsJson): Partial<Meeting> {
  const { periods } = periodCollection;
  // A single time is settled at once. With several, `period` stays undefined until `selectPeriod`
  // picks one.
  return { periodCollection, period: periods.length === 1 ? periods[0] : undefined };
}

on(eventBoothApi.create, ['LOGIN'], ({ orgId, vendorId, eventType, name, note, periodCollection, onBehalfOf }, caller) => {
  const { account, world } = caller;
  const exhibitor = visibleExhibitor(caller, orgId, vendorId);
  if (onBehalfOf && !mayEdit(caller, exhibitor)) return refuse('FORBIDDEN');
  // The guest, be it the caller or the person booked for, needs a person record in this event.
  const guest = world.person.get(personId(orgId, onBehalfOf ?? account.id))?.accountId;
  if (!guest || !periodCollection.periods.length) return refuse('BAD_REQUEST');
  const eventId = randomUUID().replaceAll('-', '');
  // The guest is the only member at first, so one proposed time gives SCHEDULED_ONE and several
  // give VOTING_TWO: both count as unconfirmed. `save` replaces the mtime of 0.
  const slot: Meeting = {
    id: eventId,
    eventId,
    orgId,
    mtime: 0,
    ctime: Date.now(),
    eventType,
    nameSource: { EN_US: name },
    descriptionSource: { EN_US: escape(note) },
    orgVendorId: vendorId,
    creator: guest,
    admins: [guest],
    rsvp: { [guest]: 'YES' },
  };
  return save(caller, slot, timesOf(periodCollection));
});

/** The exhibitor sends one person, in place of whoever was to come before. */
on(eventBoothApi.update, ['LOGIN'], ({ eventId, orgId, vendorId, staff, periodCollection, mapFeatureId, confirm, reject }, caller) => {
  const slot = findMeeting(caller, eventId, isHost);
  if (slot.orgId !== orgId || slot.orgVendorId !== vendorId) return refuse('NOT_FOUND');
  // Separates the guest's reply from the rest, which belongs to the exhibitor's side. A guest
  // without an entry counts as YES.
  const { [slot.creator]: guestReply = 'YES', ...hosts } = slot.rsvp;
  const [held] = Object.keys(hosts);
  // The person named in the call comes first, then whoever holds the slot, then the caller.
  const host = staff ? caller.world.person.get(personId(orgId, staff))?.accountId : (held ?? caller.account.id);
  if (!host) return refuse('BAD_REQUEST');
  // Parts that the call leaves out spread nothing, so the slot keeps its times, place on the map
  // and state.
  return save(caller, slot, {
    ...(periodCollection && timesOf(periodCollection)),
    ...(mapFeatureId && { orgMapFeatureId: mapFeatureId }),
    ...(reject && { eventState: 'CANCELED' }),
    admins: [slot.creator, host],
    rsvp: { [slot.creator]: guestReply, [host]: confirm ? 'YES' : (hosts[host] ?? 'NONE') },
  });
});

on(eventBoothApi.query, ['LOGIN'], ({ orgId, vendorId, eventType, queryFilter, cursor }, caller) => {
  if (!mayEdit(caller, visibleExhibitor(caller, orgId, vendorId))) return refuse('FORBIDDEN');
  const slots = [...caller.world.meeting.values()].filter(
    (it) => it.orgVendorId === vendorId && (!eventType || it.eventType === eventType),
  );
  const inState = (...states: readonly EventJson['eventState'][]) => slots.filter((it) => states.includes(stateOf(it)));
  const unconfirmed = ['SCHEDULED_ONE', 'VOTING_TWO'] as const;
  // These are functions so that only the chosen filter runs. LATEST also includes canceled and
  // past slots.
  const found = {
    LATEST: () => slots.sort((a, b) => (b.ctime ?? 0) - (a.ctime ?? 0)),
    UPCOMING: () => inState('SCHEDULED', 'RUNNING', ...unconfirmed).sort((a, b) => nextTimeOf(a) - nextTimeOf(b)),
    UNCONFIRMED: () => inState(...unconfirmed),
  }[queryFilter]();
  // The cursor is the index of the next slot, as text, and a page has 20. Of 45 slots, the first
  // page returns "20", the second "40", and the third has 5 slots and `more` false.
  const [start, end] = [Number(cursor ?? 0), Number(cursor ?? 0) + 20];
  return { events: found.slice(start, end).map((it) => show(caller, it)), cursor: `${end}`, more: end < found.length };
});

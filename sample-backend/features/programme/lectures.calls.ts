/*
 * Lists, creates, changes and imports sessions. All writing of sessions ends in `save`, which
 * completes files and pictures, merges the fields into the record, stores it and returns it as the
 * caller may see it. Requests of organisers pass through `recordFields`, which checks them and
 * translates their names. The calls for participants put the record together themselves, from a
 * few values of the request. After a change to an existing session, `followChange` gets the record
 * from before and the stored one, so it has to run after `save`.
 */
import { addHours } from 'date-fns';
import type { TimedPeriodJson } from '../../../src/core/time/period.api';
import { lectureCreateConfig } from '../../../src/repositories/format/lecture-create-config';
import { lectureApi, type LectureFields, type NewLecture } from '../../../src/repositories/lecture/lecture.api';
import { newLecture, usualSwitches, usualTags } from '../../../src/repositories/lecture/new-lecture';
import { constrainedCourse, LectureVideo } from '../../../src/repositories/lecture/read-lecture';
import { embeddedJson } from '../../../src/repositories/media/video';
import { Course } from '../../../src/repositories/organization/course';
import { tagSelects } from '../../../src/repositories/organization/tag-select/tag-select';
import { checkKeys, checkValue } from '../../records/requests';
import { newId, pageOf, recordsIn } from '../../records/entities';
import { checkOrganiser, profileIdOf, rightsOf } from '../../records/event-access';
import { withPartsAndFiles } from './lecture-parts';
import { withPictures } from '../../records/media';
import { changed } from '../../records/present';
import { type Caller, on, refuse } from '../../server/protocol';
import { followChange } from '../seats/enrolling';
import { ownEnrollments } from '../seats/seats';
import { discussionFields } from './discussions.data';
import { showSession, visibleSession, visibleSessions } from './session-access';
import { readSessions } from './session-sheet';
import type { Session } from './sessions.data';
import { clock } from '../../server/clock';

/**
 * Not stored yet. The empty period only completes the type until the fields passed to `save`
 * replace it.
 */
function newSession(caller: Caller, orgId: string): Session {
  const eventId = newId();
  return { id: eventId, eventId, orgId, mtime: 0, ctime: clock.now(), creator: caller.account.id, period: { start: 0, end: 0 } };
}

/**
 * `source` goes on to `showSession`. Organisers' calls leave it on, those of participants turn it
 * off.
 */
function save(caller: Caller, session: Session, fields: object, source = true) {
  const complete = withPartsAndFiles(caller, session, withPictures(caller, fields, 'backgroundImage'));
  // The id comes last, so that no field can turn the record into another session.
  const saved = changed(session, { ...complete, eventId: session.id });
  caller.backend.save('session', saved);
  return showSession(caller, saved, source);
}

/** Sent as `roomId`, stored and returned as `orgRoomId`, and so on. */
const orgFields = [
  ...['roomId', 'format', 'topics', 'tags', 'customData', 'surveyUrl', 'languages', 'languageOther', 'livestreamId'],
  ...['isPublished', 'isHighlight', 'isPublic', 'isBlocker'],
];

/** What the settings of calls have besides their kind and the event. */
const providerKeys: Readonly<Record<string, readonly string[]>> = {
  URL: ['url'],
  ...{ LOGMEIN: ['isOk', 'connectionId'], ZOOM_MEETING: ['isOk', 'connectionId'], ZOOM_WEBINAR: ['isOk', 'connectionId'] },
};

/** The settings of calls come whole, also when only the kind changes. */
function checkProvider(orgId: string, { phoneType, phoneProvider }: LectureFields, before = 'JITSI'): void {
  const kind = phoneType ?? before;
  // Without settings, only the kind that the session has already is accepted. If a JITSI session
  // gets `phoneType: 'URL'` alone, `kind` is URL, `before` is JITSI, and the request is refused.
  // An update that touches neither field passes.
  if (!phoneProvider && kind === before) return;
  if (!phoneProvider) throw refuse('BAD_REQUEST');
  checkKeys(phoneProvider, ['phoneProviderType', 'phoneType', 'orgId', ...(providerKeys[kind] ?? [])], ['url']);
  // Both fields have to name the resulting kind. Settings for URL that are sent without
  // `phoneType` to a JITSI session are therefore measured against JITSI and refused.
  for (const type of [phoneProvider.phoneProviderType, phoneProvider.phoneType]) checkValue(type, [kind]);
  checkValue(phoneProvider.orgId, [orgId]);
}

/**
 * No room at all is fine, which is how a session loses its room. A room that does not exist gives
 * undefined here and is refused like one of another event.
 */
function checkRoom({ world }: Caller, orgId: string, { roomId }: Pick<LectureFields, 'roomId'>): void {
  if (roomId && world.room.get(roomId)?.orgId !== orgId) throw refuse('BAD_REQUEST', { field: 'request.roomId' });
}

/** The fields of a creation or an update, renamed to the record's field names. */
function recordFields(fields: LectureFields): object {
  // Names with this prefix belong to the record. Unless refused, they would pass the renaming
  // below unchanged and be stored.
  if (Object.keys(fields).some((key) => key.startsWith('org'))) throw refuse('BAD_REQUEST');
  checkValue(fields.lectureVideo, LectureVideo.values);
  const { name, period } = fields;
  // One language with a text is enough. A missing name passes, since an update sends only what
  // changes.
  if (name && !Object.values(name).some((text) => text.trim())) throw refuse('BAD_REQUEST');
  // Negated rather than written as `>=`, so that a bound that is not a number is refused too:
  // comparisons with NaN are false.
  if (period && !(Number(period.start) < Number(period.end))) throw refuse('BAD_REQUEST');
  const nameOf = (key: string) => (orgFields.includes(key) ? `org${key[0]!.toUpperCase()}${key.slice(1)}` : key);
  return Object.fromEntries(Object.entries(fields).map(([key, value]) => [nameOf(key), value]));
}

/**
 * Takes out what the record does not keep and passes on the rest, including `progressId`, by which
 * a repeated creation is recognised.
 */
function createdFields({ orgId, eventType: _, photo: backgroundImage, video, ...fields }: NewLecture): object {
  checkProvider(orgId, fields);
  return recordFields({ ...fields, backgroundImage, video: embeddedJson(video) });
}

/** What an imported session has besides its cells: the same as a new one in the console's form. */
function usualFields({ world }: Caller, orgId: string, { nameSource, period, orgFormat }: Partial<Session>): object {
  const event = world.event.get(orgId)!;
  // Without the first check, a session that names no format would match any format that has no
  // external id, as undefined equals undefined.
  const format = recordsIn(world.format, orgId).find(({ extId }) => extId && extId === orgFormat);
  const config = lectureCreateConfig(format?.lectureCreateConfig, orgId);
  const ofEvent = { tagSelect: tagSelects(event.tagSelect ?? []), tagLabels: new Map(Object.entries(event.tagLabelsSource ?? {})) };
  const tags = config.tags.length ? config.tags : usualTags(ofEvent);
  const course = constrainedCourse(config, Course.fromJson(event.course ?? 'HYBRID'));
  // Takes the same way as a creation from the form, so both get the same defaults and the same
  // checks.
  return createdFields(newLecture({ orgId, course }, newId(), { name: nameSource ?? {}, period: period as TimedPeriodJson, tags }));
}

on(lectureApi.list, ['LOGIN', 'ORG_ANON'], ({ orgId, limit, cursor }, caller) => {
  const { page, rest } = pageOf(visibleSessions(caller, orgId), { limit, cursor });
  // Enrolments are looked up for the sessions of this page only.
  return { lectures: page.map((session) => showSession(caller, session)), enrollments: ownEnrollments(caller, page), ...rest };
});

on(lectureApi.create, ['LOGIN'], (request, caller) => {
  const { orgId, progressId } = request;
  checkOrganiser(caller, orgId);
  // A repeated request, for example after a lost reply, gets the session that the first one made
  // instead of a second one. Its other fields are not looked at again.
  const same = recordsIn(caller.world.session, orgId).find((it) => it.progressId === progressId);
  if (same) return { lecture: showSession(caller, same, true) };
  checkRoom(caller, orgId, request);
  return { lecture: save(caller, newSession(caller, orgId), createdFields(request)) };
});

on(lectureApi.update, ['LOGIN'], ({ orgId, eventId, markAsApproved, moveBackgroundImage, ...fields }, caller) => {
  checkOrganiser(caller, orgId);
  const session = visibleSession(caller, orgId, eventId);
  const proposal = caller.world.lectureForm.get(eventId);
  // The proposed picture is taken over only on request, and only if there is a proposal. Otherwise
  // the session keeps its own.
  const { backgroundImage } = (moveBackgroundImage && proposal) || session;
  checkProvider(orgId, fields, session.phoneType ?? undefined);
  checkRoom(caller, orgId, fields);
  // New settings replace the old ones as a whole. If the old ones stayed in the record that the
  // changes are merged into, the `url` of an earlier call could survive in the settings of a Zoom
  // meeting.
  const phoneProvider = fields.phoneProvider ? undefined : session.phoneProvider;
  const lecture = save(caller, { ...session, backgroundImage, phoneProvider }, recordFields(fields));
  // `session` is still the record from before the save, so the new one is read again from the
  // world.
  followChange(caller, session, caller.world.session.get(eventId)!);
  if (markAsApproved && proposal) caller.backend.save('lectureForm', { ...proposal, needsApproval: false });
  return { lecture };
});

/** Participants start a video call, if the event allows it. */
on(lectureApi.createImmediate, ['LOGIN'], ({ orgId, title }, caller) => {
  const isEnabled = caller.world.event.get(orgId)?.lectures?.phoneUnconference?.isEnabled;
  if (!isEnabled || !rightsOf(caller, orgId).isMember) return refuse('FORBIDDEN');
  if (!title.trim()) return refuse('BAD_REQUEST');
  const now = clock.now();
  const period = { start: now, end: addHours(now, 1).getTime() };
  // These fields have the record's names already, such as `orgIsPublished`, so they do not go
  // through `recordFields`, which would refuse them.
  const fields = { ...discussionFields, name: { EN_US: title }, period, speakers: [profileIdOf(caller.account.id)] };
  return { lecture: save(caller, newSession(caller, orgId), fields, false) };
});

/** Participants propose a session of a format that is open to them. */
on(lectureApi.createScheduled, ['LOGIN'], ({ orgId, formatId, name, description, period, autoPublishLimit }, caller) => {
  const { event, format: formats } = caller.world;
  const format = formats.get(formatId);
  // Both the event and the format have to allow it, and the next line refuses a format of another
  // event.
  const isEnabled = event.get(orgId)?.lectures?.isUnconferenceEnabled && format?.lectureCreationMode === 'UNCONFERENCE';
  if (!isEnabled || format.orgId !== orgId || !rightsOf(caller, orgId).isMember) return refuse('FORBIDDEN');
  const { course, room, tags, autoPublish, maxAttendees, timeRanges } = format.lectureCreateConfig ?? {};
  // The start has to be exactly that of an offered range and still lie ahead. The end is not
  // compared with the range, it only has to come after the start.
  const isOffered = period.start > clock.now() && timeRanges?.some(({ start }) => start === period.start);
  if (!isOffered || period.end <= period.start || !Object.values(name).some((text) => text.trim())) return refuse('BAD_REQUEST');
  const mode = autoPublish?.mode ?? 'NEVER';
  // Put together field by field, so that other keys of the request never reach the record. The
  // participant's own limit counts only in the mode ATTENDEES_CREATOR, and only ALWAYS publishes
  // the session at once.
  const proposal = {
    name,
    description,
    descriptionIsMarkdown: true,
    period,
    speakers: [profileIdOf(caller.account.id)],
    course,
    ...recordFields(usualSwitches),
    orgRoomId: room,
    capacity: maxAttendees?.mode === 'FIXED' ? maxAttendees.limit : undefined, // otherwise the room's
    orgTags: tags,
    orgFormat: format.extId,
    autoPublish: { mode, limit: mode === 'ATTENDEES_CREATOR' ? autoPublishLimit : autoPublish?.limit },
    orgIsPublished: mode === 'ALWAYS',
  };
  return { lecture: save(caller, newSession(caller, orgId), proposal, false) };
});

/** Imports all rows, or none. */
on(lectureApi.addCsv, ['LOGIN'], async (request, caller) => {
  checkKeys(request, ['orgId', 'data']);
  const { orgId, data } = request;
  checkOrganiser(caller, orgId);
  // The whole sheet is read before the loop saves anything, so a row that is refused there leaves
  // no session behind.
  for (const { held, fields } of await readSessions(caller, orgId, data)) {
    // A session that exists gets only what the sheet says. A new one starts with the usual fields,
    // and the sheet's values win over them.
    save(caller, held ?? newSession(caller, orgId), held ? fields : { ...usualFields(caller, orgId, fields), ...fields });
    if (held) followChange(caller, held, caller.world.session.get(held.id)!);
  }
  return {};
});

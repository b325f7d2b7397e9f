/*
 * Holds lectures as entities, with `lectureApi` for the requests and `readLecture` for the models.
 * Records arrive through lists, reads by id and pushed event messages; the constructor subscribes
 * to those messages and to `EventService`, so that changes made elsewhere reach the lists on
 * screen. The enrollments that come with a list go on to `EnrollmentService`. The lists of a
 * speaker and of an exhibitor are filters over the one programme, not requests of their own.
 */
import { inject, Injectable } from '@angular/core';
import { map, type Observable, pairwise } from 'rxjs';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId, type OrgProfileId, type OrgVendorId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { followMutation } from '@core/store/mutation';
import type { StatusArray } from '@core/store/status-array';
import { EnrollmentService } from '../enrollment/enrollment.service';
import { isLecture } from '../event/event-readers';
import { EventService } from '../event/event.service';
import { readLecture } from './read-lecture';
import { lectureApi, type LectureJson, type NewImmediateSession, type NewScheduledSession } from './lecture.api';

/** The sessions of an event's programme. */
@Injectable({ providedIn: 'root' })
export class EventLectureService extends entityService({
  name: 'lecture',
  id: OrgEventId,
  api: lectureApi,
  empty: { eventId: '', orgId: '', mtime: 0, period: { start: 0, end: 0 }, nameSource: {} },
  model: (json, orgEventId) => ({
    ...readLecture(json, orgEventId.orgId),
    orgEventId,
    chatId: ChatId.fromOrgEventId(orgEventId),
  }),
  // A record without `nameSource` yields no source model. The `empty` record sets it to an empty
  // object and therefore does yield one.
  source: (json, { orgId }) => (json.nameSource ? readLecture.source(json, orgId) : undefined),
  sort: (a, b) => a.period.start.getTime() - b.period.start.getTime() || a.name.localeCompare(b.name),
  readRequest: (eventIdList, source) => ({ eventIdList, source }),
  // The read request names event ids but no organisation, and events of other kinds have such ids
  // too. Without this check a booth slot or another event's session could pass for a lecture of
  // this one.
  isRecordOf: (json, { orgId }) => isLecture(json) && json.orgId === orgId,
  pageSize: 200,
  // The list lacks some lectures to which the user is invited.
  isListPartial: true,
  // `inject` works only in an injection context, so it is called in the outer function; the inner
  // one runs later, with a reply.
  listed: () => {
    const enrollments = inject(EnrollmentService);
    return (reply) => enrollments.listed(reply.enrollments);
  },
  reloadOn: [MessageType.LECTURE_CHANGE, ({ orgId, eventId }: { orgId: string; eventId: string }) => [OrgEventId.make(orgId, eventId)]],
}) {
  private readonly http = inject(HttpApiCallService);

  /** Lectures are also events: the messages about events, and the changes made through `EventService`, concern them too. */
  constructor() {
    super();
    // Messages and `EventService` give bare event ids, so lectures are matched by `eventId` alone,
    // whatever their organisation.
    const reload = (eventIds: readonly string[]) => this.reload(({ eventId }) => eventIds.includes(eventId));
    const messages = inject(IncomingMessageService);
    // These messages carry the record itself, so it is stored without a request. They concern
    // other kinds of events as well, which `isLecture` keeps out.
    for (const type of [MessageType.EVENT_MINOR, MessageType.EVENT_LIFECYCLE, MessageType.EVENT_MAJOR])
      messages.on(type, (json: LectureJson) => isLecture(json) && this.put(json.orgId, [json], {}));
    messages.on(MessageType.EVENT_DELETE, ({ eventIds }: { readonly eventIds: readonly string[] }) => reload(eventIds));
    // Reloads the events whose change is no longer in progress: if `[a, b]` is followed by `[b]`,
    // `a` is reloaded. `pairwise` needs two emissions, so the first one alone does nothing.
    inject(EventService)
      .inProgress('')
      .pipe(pairwise())
      .subscribe(([before, now]) => reload(before.filter((eventId) => !now.includes(eventId))));
  }

  /** The lectures in which a person speaks or moderates. */
  listSpeaker({ orgId, profileId }: OrgProfileId, load: boolean): Observable<StatusArray<LectureModel>> {
    return this.listWhere(orgId, load, ({ speakerSet }) => speakerSet.has(profileId));
  }

  listVendor(vendor: OrgVendorId, load: boolean): Observable<StatusArray<LectureModel>> {
    // A `Set` compares objects by identity, so this relies on `OrgVendorId.make` giving the same
    // instance for the same ids.
    return this.listWhere(vendor.orgId, load, ({ vendorSet }) => vendorSet.has(vendor));
  }

  /** Opens a video call that everybody can join. */
  createImmediateUnconference(creation: NewImmediateSession, progressId?: string) {
    return this.createBy(lectureApi.createImmediate, creation, { names: { name: creation.title }, progressId });
  }

  /** Proposes a session. */
  createScheduleUnconference(creation: NewScheduledSession, progressId?: string) {
    return this.createBy(lectureApi.createScheduled, creation, { progressId });
  }

  /** Imports sessions from a file, given as a data URL. Either all are imported, or none and the reply has an error text. */
  addCsv(orgId: string, data: string) {
    // The reply to an import brings no lectures, so the list has to be fetched again to show them.
    const reload = () => this.reloadList(orgId);
    return followMutation(this.http.post(lectureApi.addCsv, { orgId, data }), reload, reload);
  }

  private listWhere(orgId: string, load: boolean, isListed: (lecture: LectureModel) => boolean) {
    // The filtered array keeps the programme's `isLoading`, by which callers can tell a partial
    // result from a whole one.
    return this.list(orgId, load).pipe(map((lectures) => lectures.filter(isListed)));
  }
}

export type LectureModel = ModelOf<EventLectureService>;
export type LectureSource = ModelOf<EventLectureService, 'source'>;

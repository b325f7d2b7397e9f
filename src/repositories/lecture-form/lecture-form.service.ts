/*
 * Provides lecture forms by an id made of organisation and event, reading them through
 * `lectureFormApi` and turning their JSON into models with `readLectureForm`. Two message types
 * trigger a reload of the one form that their `orgId` and `eventId` name.
 */
import { Injectable } from '@angular/core';
import { OrgEventId } from '@core/ids/org-ids';
import { MessageType } from '@core/messages/message-type.api';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { lectureFormApi, readLectureForm } from './lecture-form.api';

/** The versions of sessions that speakers and exhibitors edit, and organisers approve. */
@Injectable({ providedIn: 'root' })
export class LectureFormService extends entityService({
  name: 'lectureForm',
  id: OrgEventId,
  api: lectureFormApi,
  empty: { eventId: '', mtime: 0, isPublished: true },
  model: (json, { orgId }) => readLectureForm(json, orgId),
  reloadOn: [
    [MessageType.SPEAKER_FORM_LECTURE, MessageType.LECTURE_FORM_LECTURE],
    ({ orgId, eventId }: { orgId: string; eventId: string }) => [OrgEventId.make(orgId, eventId)],
  ],
}) {}

export type LectureFormModel = ModelOf<LectureFormService>;

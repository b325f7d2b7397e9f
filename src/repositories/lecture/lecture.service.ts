import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId, OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { entityService, ModelOf } from '@core/store/entity-service';
import { StatusArray } from '@core/store/status-array';
import { lectureFields } from './lecture-fields';
import { lectureApi } from './lecture.api';

/** The sessions of an event's programme. */
@Injectable({ providedIn: 'root' })
export class EventLectureService extends entityService({
  name: 'lecture',
  id: OrgEventId,
  api: lectureApi,
  empty: { eventId: '', orgId: '', mtime: 0, period: { start: 0, end: 0 }, nameSource: {} },
  model: (json, id) => ({ ...lectureFields(json, id.orgId), chatId: ChatId.fromOrgEventId(id) }),
  source: (json, { orgId }) => (json.nameSource ? lectureFields.source(json, orgId) : undefined),
  sort: (a, b) => a.period.start.getTime() - b.period.start.getTime() || a.name.localeCompare(b.name),
  pageSize: 200,
  reloadOn: [MessageType.LECTURE_CHANGE, ({ orgId, eventId }: { orgId: string; eventId: string }) => [OrgEventId.make(orgId, eventId)]],
}) {
  private readonly http = inject(HttpApiCallService);

  /** Those in which somebody speaks or moderates. */
  listSpeaker({ orgId, profileId }: OrgProfileId, load: boolean): Observable<StatusArray<LectureModel>> {
    return this.listWhere(orgId, load, ({ speakerSet }) => speakerSet.has(profileId));
  }

  listVendor(vendor: OrgVendorId, load: boolean): Observable<StatusArray<LectureModel>> {
    return this.listWhere(vendor.orgId, load, ({ vendorSet }) => vendorSet.has(vendor));
  }

  private listWhere(orgId: string, load: boolean, isListed: (lecture: LectureModel) => boolean) {
    return this.list(orgId, load).pipe(map(({ array, status }) => new StatusArray(array.filter(isListed), status)));
  }
}

export type LectureModel = ModelOf<EventLectureService>;
export type LectureSourceModel = ModelOf<EventLectureService, 'source'>;

/*
 * Keeps the spots of an event in the shared entity store and adds two queries that post directly,
 * without going through it. The options given to `entityService` turn a JSON record into a model
 * and, when the record has `nameSource`, into a source part as well. `find` and `reservations` map
 * a refused reply to undefined, so callers have to tell that apart from an empty array, which
 * means that nothing was found.
 */
import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { OrgProfileId, OrgSpotId } from '@core/ids/org-ids';
import { TranslatedText } from '@core/locale/translated-text.api';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { type Period, TimedPeriod } from '@core/time/period.api';
import { EventState } from '../event/event-readers';
import { EventType } from '../organization/event-type';
import { spotApi, type SpotEventJson } from './spot.api';

/** The places of an event where participants meet. */
@Injectable({ providedIn: 'root' })
export class SpotService extends entityService({
  name: 'spot',
  id: OrgSpotId,
  api: spotApi,
  empty: { spotId: '', mtime: 0, priority: -1, nameSource: {} },
  // A capacity or limit of 0 becomes undefined just like a missing one, so readers of the model
  // cannot tell the two apart.
  model: (json) => ({
    name: json.name ?? '',
    priority: json.priority,
    capacity: json.capacity || undefined,
    limit: json.limit || undefined,
  }),
  // Without `nameSource` there is no source part. An empty object still counts as present, which
  // is why `empty` has one.
  source: (json) =>
    json.nameSource && {
      nameSource: TranslatedText.fromJson(json.nameSource),
      owners: (json.owners ?? []).map((owner) => ({ ...owner, time: TimedPeriod.fromJson(owner.time) })),
    },
  // Priority 1 comes before 2; at equal priority the names decide, by character code, so that "Z"
  // comes before "a". Equal names give 0.
  sort: (a, b) => a.priority - b.priority || (a.name < b.name ? -1 : Number(a.name > b.name)),
  pageSize: 250,
  reloadOn: [MessageType.SPOT_CHANGE, ({ orgId, spotId }: { orgId: string; spotId: string }) => [OrgSpotId.make(orgId, spotId)]],
}) {
  private readonly http = inject(HttpApiCallService);

  /** The free spots for a meeting of these people, the best first; undefined if the backend refuses or does not respond. */
  find(orgId: string, period: Period, profileIds: readonly OrgProfileId[]): Observable<readonly OrgSpotId[] | undefined> {
    // Profile ids are sent without the part they share with `orgId`, and the spot ids in the reply
    // get theirs added back.
    return this.http
      .post(spotApi.find, { orgId, between: period.toJson(), profileIds: OrgProfileId.removeCommonOrgId(orgId, profileIds) })
      .pipe(map((reply) => (reply.success ? OrgSpotId.addCommonOrgId(orgId, reply.spotIds) : undefined)));
  }

  /** For organisers: the meetings at spots or, with `isVip`, at networking tables, video calls included; undefined as in `find`. */
  reservations(orgId: string, isVip: boolean): Observable<readonly SpotEvent[] | undefined> {
    return this.http
      .post(spotApi.events, {
        orgId,
        eventTypeList: isVip ? [EventType.VIP_SPOT, EventType.PHONE_VIP_SPOT] : [EventType.SPOT, EventType.PHONE_SPOT],
      })
      .pipe(map((reply) => (reply.success ? reply.scheduled.map((it) => eventFromJson(it, orgId)) : undefined)));
  }
}

export type SpotModel = ModelOf<SpotService>;
export type SpotEvent = ReturnType<typeof eventFromJson>;

/**
 * A missing or empty `spotId` gives no `orgSpotId`. The fields in `people` are passed on
 * unchanged.
 */
function eventFromJson({ spotId, eventType, eventState, time, ...people }: SpotEventJson, orgId: string) {
  return {
    ...people,
    orgSpotId: spotId ? OrgSpotId.make(orgId, spotId) : undefined,
    eventType: EventType.fromJson(eventType),
    eventState: EventState.fromJson(eventState),
    time: TimedPeriod.fromJson(time),
  };
}

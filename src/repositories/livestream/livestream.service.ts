import { Injectable } from '@angular/core';
import { OrgLivestreamId } from '@core/ids/org-ids';
import { MessageType } from '@core/messages/message-type.api';
import { entityService, ModelOf } from '@core/store/entity-service';
import { livestreamApi, LivestreamChange, LivestreamStatus, LivestreamType } from './livestream.api';

/** The streams that an event's rooms and sessions show live. */
@Injectable({ providedIn: 'root' })
export class LivestreamService extends entityService({
  name: 'livestream',
  id: OrgLivestreamId,
  api: livestreamApi,
  empty: { livestreamId: '', ctime: 0, mtime: 0, name: '' },
  model: (json, orgLivestreamId) => ({
    orgLivestreamId,
    livestreamType: LivestreamType.fromJson(json.livestreamType),
    status: LivestreamStatus.fromJson(json.status),
    ctime: new Date(json.ctime),
    video: json.video ?? undefined,
  }),
  source: (json) => (json.name === undefined ? undefined : { name: json.name, stream: json.stream ?? { rtmp: '', key: '' } }),
  sort: (a, b) => b.ctime.getTime() - a.ctime.getTime(),
  reloadOn: [
    MessageType.LIVESTREAM_CHANGE,
    ({ orgId, livestreamIds }: LivestreamChange) => OrgLivestreamId.addCommonOrgId(orgId, livestreamIds),
  ],
}) {}

export type LivestreamModel = ModelOf<LivestreamService>;
export type LivestreamSource = ModelOf<LivestreamService, 'source'>;

import { Injectable } from '@angular/core';
import { OrgLivestreamId, OrgMapFeatureId, OrgMapLayerId, OrgRoomId } from '@core/ids/org-ids';
import { TranslatedText } from '@core/locale/translated-text.api';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { embeddedVideo } from '../media/video';
import { roomApi } from './room.api';

@Injectable({ providedIn: 'root' })
export class RoomService extends entityService({
  name: 'room',
  id: OrgRoomId,
  api: roomApi,
  empty: { roomId: '', mtime: 0, order: -1, nameSource: {} },
  model: (json, { orgId }) => ({
    name: json.name ?? '',
    order: json.order,
    color: json.color || undefined,
    capacity: json.capacity ?? undefined,
    isInviteOnly: json.capacity === 0,
    mapUrl: json.mapUrl || undefined,
    mapRef: json.mapRef && {
      orgMapLayerId: OrgMapLayerId.make(orgId, json.mapRef.mapLayerId),
      orgMapFeatureId: OrgMapFeatureId.make(orgId, json.mapRef.mapFeatureId),
    },
    isOnMap: !!json.mapRef,
    geoPt: json.geoPt ?? undefined,
    /** The user can be shown where it is. */
    canBeFound: !!(json.mapUrl || json.mapRef || json.geoPt),
    video: json.video ? embeddedVideo(json.video) : undefined,
    orgLivestreamId: json.livestreamId ? OrgLivestreamId.make(orgId, json.livestreamId) : undefined,
  }),
  source: (json) =>
    json.nameSource && {
      nameSource: TranslatedText.fromJson(json.nameSource),
      pubNameSource: TranslatedText.fromJson(json.pubNameSource ?? {}),
      audit: json.audit ?? {},
      extId: json.extId || undefined,
    },
  sort: (a, b) => a.order - b.order || a.name.localeCompare(b.name),
  reloadOn: 'LOOK',
}) {}

export type RoomModel = ModelOf<RoomService>;

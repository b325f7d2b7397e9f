import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { entityApi } from '@core/store/entity.api';
import type { AuditRecord } from '@core/values/audit-record';
import type { GeoPoint } from '@core/values/geo-point';
import type { EmbeddedVideoJson } from '../media/video';

/** What can be set; `null` clears a field. */
export interface RoomFields {
  readonly name: TranslatedTextJson;
  readonly pubName: TranslatedTextJson;
  readonly color?: string | null;
  /** 0: by invitation only. */
  readonly capacity?: number | null;
  readonly mapUrl?: string | null;
  readonly geoPt?: GeoPoint | null;
  readonly video?: EmbeddedVideoJson | null;
}

export interface RoomJson {
  readonly roomId: string;
  readonly mtime: number;
  readonly name?: string;
  readonly order: number;
  readonly color?: string | null;
  readonly capacity?: number | null;
  /** A map on another site. */
  readonly mapUrl?: string | null;
  /** The room's place on the event's own map. */
  readonly mapRef?: { readonly mapLayerId: string; readonly mapFeatureId: string } | null;
  readonly geoPt?: GeoPoint | null;
  readonly video?: EmbeddedVideoJson | null;
  readonly livestreamId?: string | null;
  /** For organisers. */
  readonly nameSource?: TranslatedTextJson;
  readonly pubNameSource?: TranslatedTextJson;
  readonly audit?: AuditRecord;
  readonly extId?: string | null;
}

/** A creation names every field. */
export const roomApi = entityApi<RoomJson, RoomFields, Required<RoomFields>>()({
  path: '/api/v1/org/room',
  reason: 'OrgRoom',
  id: 'roomId',
  byId: 'roomById',
  one: 'orgRoom',
  many: 'orgRooms',
});

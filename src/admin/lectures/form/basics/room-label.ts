import type { RoomModel } from '@repositories/room/room.service';

/** The name of a room, and what it offers: "Forum B (max cap. 200, associated stream)". */
export function roomLabel({ name, capacity, video, orgLivestreamId }: Pick<RoomModel, 'name' | 'capacity' | 'video' | 'orgLivestreamId'>) {
  const features = [
    capacity ? $localize`:@@org_admin.lecture_form.room_capacity:max cap. ${capacity}:capacity:` : '',
    video || orgLivestreamId ? $localize`:@@org_admin.lecture_form.room_stream:associated stream` : '',
  ].filter(Boolean);
  return features.length ? `${name} (${features.join(', ')})` : name;
}

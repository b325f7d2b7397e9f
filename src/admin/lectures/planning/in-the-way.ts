import type { OrgRoomId } from '@core/ids/org-ids';
import type { LectureModel } from '@repositories/lecture/lecture.service';

/**
 * The sessions that keep others out of a room while they last. A break lies across all rooms, below the sessions that take place during it, and is
 * only in the way of other breaks. Nothing is in the way of sessions without a room.
 */
export function inTheWay(
  sessions: readonly LectureModel[],
  { orgEventId, orgIsBlocker }: { readonly orgEventId?: LectureModel['orgEventId']; readonly orgIsBlocker: boolean },
  room?: OrgRoomId,
): readonly LectureModel[] {
  return sessions
    .filter((it) => it.orgEventId !== orgEventId && it.orgIsBlocker === orgIsBlocker)
    .filter(({ orgRoomId }) => orgIsBlocker || (room && orgRoomId === room));
}

import { inject, Injectable } from '@angular/core';
import type { LectureModel } from '@repositories/lecture/lecture.service';
import { LivestreamService } from '@repositories/livestream/livestream.service';
import type { EmbeddedVideo } from '@repositories/media/video';
import { RoomService } from '@repositories/room/room.service';
import { map, type Observable, of, switchMap } from 'rxjs';

/** The streams of rooms, which sessions show. */
@Injectable({ providedIn: 'root' })
export class RoomStreamService {
  private readonly rooms = inject(RoomService);
  private readonly livestreams = inject(LivestreamService);

  /** The address that organisers have entered for the room, else what they send from an encoder. Undefined while there is none. */
  streamOf({ hasRoomStream, orgRoomId }: Pick<LectureModel, 'hasRoomStream' | 'orgRoomId'>): Observable<EmbeddedVideo | undefined> {
    if (!hasRoomStream || !orgRoomId) return of(undefined);
    return this.rooms.roomModel(orgRoomId, true).pipe(
      switchMap((room) => {
        if (room?.video || !room?.orgLivestreamId) return of(room?.video);
        return this.livestreams.livestreamModel(room.orgLivestreamId, true).pipe(map((livestream) => livestream?.video));
      }),
    );
  }
}

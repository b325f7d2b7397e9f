import { inject, Injectable } from '@angular/core';
import type { OrgRoomId } from '@core/ids/org-ids';
import { MINUTE, SECOND } from '@core/time/time-units';
import type { LectureModel } from '@repositories/lecture/lecture.service';
import { LivestreamService } from '@repositories/livestream/livestream.service';
import type { EmbeddedVideo } from '@repositories/media/video';
import { RoomService } from '@repositories/room/room.service';
import { exhaustMap, map, type Observable, of, Subject, switchMap, timer } from 'rxjs';

/** All viewers of a stream lose it at the same moment, and some streams begin late: the longer it is away, the less often they look. */
const [SHORT_PAUSE, LONG_PAUSE] = [20 * SECOND, 2 * MINUTE];

/** The streams of rooms, which sessions show. */
@Injectable({ providedIn: 'root' })
export class RoomStreamService {
  private readonly rooms = inject(RoomService);
  private readonly livestreams = inject(LivestreamService);
  private readonly failed = new Subject<OrgRoomId>();
  /** When the stream was lost, and when that was last told. */
  private lostAt = 0;
  private toldAt = 0;

  constructor() {
    this.failed
      .pipe(exhaustMap((orgRoomId) => timer(Math.random() * this.pause()).pipe(map(() => orgRoomId))))
      .subscribe((orgRoomId) => document.hidden || this.rooms.reload([orgRoomId]));
  }

  /** The stream of a room does not play: organisers may have entered another one. */
  lookForAnother(orgRoomId: OrgRoomId, isPressed: boolean): void {
    const now = Date.now();
    if (now - this.toldAt > MINUTE) this.lostAt = now;
    this.toldAt = now;
    if (isPressed) this.rooms.reload([orgRoomId]);
    else this.failed.next(orgRoomId);
  }

  private pause(): number {
    return Math.min(Math.max(Date.now() - this.lostAt, SHORT_PAUSE), LONG_PAUSE);
  }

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

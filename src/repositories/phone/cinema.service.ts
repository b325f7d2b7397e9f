/*
 * Holds the videos of each call and the one that plays, and starts or stops it for everybody.
 * `CinemaService` is a thin front for the unexported `CinemaStore`, which reads through
 * `cinemaApi` and reloads a call's entry when a start or stop message names it.
 */
import { inject, Injectable } from '@angular/core';
import { MessageType } from '@core/messages/message-type.api';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import type { Observable } from 'rxjs';
import { embeddedVideo, type Video } from '../media/video';
import { cinemaApi } from './phone.api';

@Injectable({ providedIn: 'root' })
class CinemaStore extends entityService({
  name: 'cinema',
  id: plainId,
  api: cinemaApi,
  empty: { phoneId: '', mtime: 0, items: [] },
  // In each item the converted `video` must come after the spread, or the raw JSON would overwrite
  // it.
  model: ({ items, video }) => ({
    items: items.map((it) => ({ ...it, video: embeddedVideo(it.video) })),
    isEmpty: !items.length,
    /** The video that plays now. */
    video: video ? embeddedVideo(video) : undefined,
  }),
  reloadOn: [[MessageType.CINEMA_START, MessageType.CINEMA_STOP], ({ phoneId }: { readonly phoneId: string }) => [phoneId]],
}) {}

/** The videos of a call. */
export type Cinema = ModelOf<CinemaStore>;
export type CinemaItem = Cinema['items'][number];

/** Shows videos to everybody in a call at once. */
@Injectable({ providedIn: 'root' })
export class CinemaService {
  private readonly cinemas = inject(CinemaStore);

  cinema(phoneId: string, load: boolean): Observable<Cinema | undefined> {
    return this.cinemas.cinemaModel(phoneId, load);
  }

  /** Plays one of the call's videos. */
  start(phoneId: string, { url }: Video) {
    // Only the address is sent, not the whole `Video`.
    return this.cinemas.updateBy(cinemaApi.start, phoneId, { video: { url } });
  }

  stop(phoneId: string) {
    // The stop request takes nothing but the call's id, hence the empty fields; `video: null` is
    // passed apart from them.
    return this.cinemas.updateBy(cinemaApi.stop, phoneId, {}, { video: null });
  }
}

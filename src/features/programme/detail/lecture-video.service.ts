/*
 * Turns a session into a stream of views for the video player, each with its address, title, live
 * state and callbacks. The session, its room's stream and the current time are combined,
 * lectureVideo decides whether there is something to show, and translatedVideo picks the language.
 * The result ends while the organization is closed to the user, and repeated equal views are
 * dropped. The service is shared by the whole app and remembers the last stream, so that a page
 * asking again gets the same one.
 */
import { inject, Injectable } from '@angular/core';
import { ViewAnalyticsService } from '@core/analytics/view-analytics.service';
import type { OrgEventId } from '@core/ids/org-ids';
import type { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { ProgramLibRouteService } from '@navigation/screens/program-lib-route.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import type { VideoView } from '@ui-kit/av-overlay/video-view';
import { BehaviorSubject, combineLatest, distinctUntilChanged, filter, map, type Observable, Subject, switchMap, takeUntil } from 'rxjs';
import { isRunning } from '../shared/card/lecture-card-view';
import { lectureVideo, translatedVideo } from './lecture-video';
import { RoomStreamService } from './room-stream.service';

/** The videos of sessions. On a desktop, a video plays on when its session's page is closed. */
@Injectable({ providedIn: 'root' })
export class LectureVideoService {
  private readonly lectures = inject(EventLectureService);
  private readonly streams = inject(RoomStreamService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly analytics = inject(ViewAnalyticsService);
  private readonly program = inject(ProgramLibRouteService);
  private readonly access = inject(OrgAccessPermissionsService);

  private readonly locale = new BehaviorSubject<Locale>(inject(LocaleService).locale);
  /**
   * Holds one entry. A request for another session or language replaces it, and going back to the
   * former one then builds a new stream.
   */
  private last?: { readonly orgEventId: OrgEventId; readonly locale: Locale; readonly view: Observable<VideoView | undefined> };

  /** The language in which the user wants to hear sessions. */
  readonly selectedLocale: Observable<Locale> = this.locale.pipe(distinctUntilChanged());

  selectLocale(locale: Locale): void {
    this.locale.next(locale);
  }

  /** Emits undefined while no video can be watched. Returns the same stream as before if it is asked for the same video again. */
  video(orgEventId: OrgEventId, locale: Locale): Observable<VideoView | undefined> {
    // Ids are compared by identity, so callers need ids from OrgEventId.make and not lookalike
    // objects.
    if (this.last?.orgEventId !== orgEventId || this.last.locale !== locale)
      this.last = { orgEventId, locale, view: this.makeView(orgEventId, locale) };
    return this.last.view;
  }

  private makeView(orgEventId: OrgEventId, locale: Locale): Observable<VideoView | undefined> {
    // Until the session is known nothing is emitted, not even undefined.
    const lecture = this.lectures.lectureModel(orgEventId, true).pipe(filter((it) => !!it));
    // Shared by the views of this stream. It emits but does not complete, so that the same video
    // can be opened and counted again.
    const hasEnded = new Subject<void>();
    // Made once per stream, outside the map below, so a tick of the clock does not replace them.
    const callbacks = {
      onBackClick: () => void this.program.gotoDetail(orgEventId),
      onInit: () => this.analytics.trackLecture(lecture.pipe(takeUntil(hasEnded))),
      onDestroy: () => hasEnded.next(),
    };
    // Needs a first value from both sides, then computes the view anew at each tick, which is how
    // a video appears and goes without any change of data. When the session changes, switchMap
    // lets go of the stream of its former room.
    return combineLatest([
      lecture.pipe(switchMap((it) => this.streams.streamOf(it).pipe(map((stream) => ({ lecture: it, stream }))))),
      this.time.referenceDate,
    ]).pipe(
      map(([{ lecture, stream }, now]): VideoView | undefined => {
        const shown = lectureVideo(lecture, stream, now);
        if (!shown) return undefined;
        // Sessions in one room share its stream, which plays on when the user goes from one to the next.
        const room = lecture.hasRoomStream ? lecture.orgRoomId : undefined;
        // The selected language can differ from the requested one. The id below uses the selected
        // one, so two requests that fall back to the same language keep one player.
        const { video, selected } = translatedVideo(shown, locale);
        return {
          ...callbacks,
          // Only a room's stream can be looked for again; for a session's own video this does
          // nothing.
          onFailure: (isPressed) => room && this.streams.lookForAnother(room, isPressed),
          uniqueId: `${room ?? orgEventId}/${selected}`,
          title: lecture.name,
          isLive: isRunning(lecture, now),
          video: { thumbnail: lecture.backgroundImage ?? lecture.photo, ...video },
        };
      }),
      this.access.whileOpen(orgEventId.orgId),
      distinctUntilChanged(isSameView),
    );
  }
}

/**
 * Compares what makes the player change. Two undefined views are equal, so a closed period yields
 * a single undefined. The callbacks are left out, as onFailure is a new function at each tick and
 * would make every view look different.
 */
function isSameView(a?: VideoView, b?: VideoView): boolean {
  return a?.uniqueId === b?.uniqueId && a?.video.url === b?.video.url && a?.title === b?.title && a?.isLive === b?.isLive;
}

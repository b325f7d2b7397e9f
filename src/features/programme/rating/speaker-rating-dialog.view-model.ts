/*
 * Combines a session, the profiles of its speakers and the user's ratings into the view of the
 * rating dialog, and passes the dialog's events on to the services. Setting `params` starts the
 * loading, and a later change of session, profiles or ratings yields a new view.
 */
import { inject, Injectable } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { type OrgEventId, OrgProfileId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { type Absence, absenceOf } from '@core/store/absence';
import { WidgetParams } from '@core/view-model/widget-params';
import { SpeakerRole } from '@repositories/lecture/read-lecture';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import { type OrgProfileModel, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import type { PersonView } from '@ui-kit/people/person.component';
import { combineLatest, filter, map, type Observable, startWith, switchMap } from 'rxjs';
import type { SpeakerRatingEvent, SpeakerRatingState } from '../shared/rating/speaker-rating-state';
import { SpeakerRatingService } from '../shared/rating/speaker-rating.service';

export interface SpeakerRatingItemView {
  readonly orgProfileId: OrgProfileId;
  readonly person: PersonView;
  readonly speakerRating?: SpeakerRatingState;
}

export interface SpeakerRatingDialogView {
  /** Absent while loading. */
  readonly speakers?: readonly SpeakerRatingItemView[];
  /** The speakers who failed to load, and can be retried. */
  readonly failed: readonly OrgProfileId[];
  /** Why the session is not shown. */
  readonly absence?: Absence;
}

/**
 * `failed` is the list from the view, handed back, so the view model need not remember which
 * profiles to reload.
 */
export type SpeakerRatingDialogEvent = SpeakerRatingEvent | { readonly type: 'RETRY'; readonly failed: readonly OrgProfileId[] };

const loading: SpeakerRatingDialogView = { failed: [] };

@Injectable()
export class SpeakerRatingDialogViewModel {
  private readonly profiles = inject(OrgProfileService);
  private readonly ratings = inject(SpeakerRatingService);
  /**
   * Can be injected only inside an open dialog, so the dialog's component has to provide this
   * class.
   */
  private readonly dialog = inject(MatDialogRef);
  private readonly lectures = inject(EventLectureService);

  /** Visitors without an account have to register first. */
  readonly savesStars = inject(LoginService).isLoggedIn();

  readonly params = new WidgetParams<{ readonly orgEventId: OrgEventId }>();
  /**
   * `switchMap` drops the previous session when the id changes. The final `startWith` makes the
   * first view synchronous, which the component relies on.
   */
  readonly view: Observable<SpeakerRatingDialogView> = this.params.changes.pipe(
    switchMap(({ orgEventId }) => combineLatest([this.ratings.ratings(orgEventId.orgId), this.speakers(orgEventId)])),
    map(([ratingOf, { lecture, profiles }]) => {
      // The empty list matters: without `speakers`, the view would count as loading.
      if (!lecture.isNormal()) return { speakers: [], failed: [], absence: absenceOf(lecture) };
      // One profile still on its way keeps the whole dialog loading. A session without speakers
      // passes, as `every` is true for an empty array.
      if (!profiles.every((it) => !!it)) return loading;
      // Users do not get to rate themselves. With three speakers, of whom one is the user and one
      // failed to load, one is listed here and one in `failed`.
      const speakers = profiles
        .filter((it) => it.isNormal() && !it.isMyself)
        .map((profile) => ({
          orgProfileId: profile.orgProfileId,
          person: { photo: profile.photo, fullName: nameWithRole(profile, lecture), secondLine: profile.secondLine },
          speakerRating: ratingOf(profile),
        }));
      return { speakers, failed: profiles.filter((it) => it.isSpecialNetwork()).map((it) => it.orgProfileId) };
    }),
    startWith(loading),
  );

  handle(event: SpeakerRatingDialogEvent): void {
    switch (event.type) {
      case 'RATE_SPEAKER':
        return this.ratings.handle(event);
      case 'REGISTER_ANON':
        // Registering leaves the dialog, whereas rating a speaker keeps it open for the next one.
        this.dialog.close();
        return this.ratings.handle(event);
      case 'RETRY':
        return this.profiles.reload(event.failed);
    }
  }

  private speakers(orgEventId: OrgEventId) {
    // A session that is loading or failed over the network is held back, so the last view stays.
    // Other absent sessions pass and end up as `absence`.
    return this.lectures.lectureModel(orgEventId, true).pipe(
      filter((lecture) => !!lecture && !lecture.isSpecialNetwork()),
      switchMap((lecture) => {
        const ids = lecture!.speakers.map((profileId) => OrgProfileId.make(orgEventId.orgId, profileId));
        return this.profiles.orgProfileModelArray(ids, true).pipe(map((profiles) => ({ lecture: lecture!, profiles })));
      }),
    );
  }
}

function nameWithRole({ fullName, profileId }: OrgProfileModel, { speakerRoles }: LectureModel): string {
  return speakerRoles.getRole(profileId) === SpeakerRole.MODERATOR
    ? $localize`:@@rating_lib.speaker_rating_dialog.moderator:${fullName}:name: (Moderator)`
    : fullName;
}

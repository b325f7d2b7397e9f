/*
 * Builds the stream of views for one session by joining its programme data with the details that
 * its page needs, and passing both to `makeLectureDetailView` on every emission. `combineLatest`
 * is used on both levels, so the first view waits until each source has emitted once, and later
 * changes of any source give a new view. The service keeps no state between calls: each `view`
 * sets up its own chain.
 */
import { inject, Injectable } from '@angular/core';
import { type OrgEventId, OrgProfileId } from '@core/ids/org-ids';
import { ExternalLinkService } from '@core/links/external-link.service';
import { IframeSanitizerService } from '@core/links/iframe-sanitizer.service';
import { LectureLanguageLabelService } from '@core/locale/lecture-language-label.service';
import { LoginService } from '@core/session/login.service';
import { DiscussionsService } from '@features/unconference/shared/discussions.service';
import { LectureAttendeeListService } from '@repositories/enrollment/lecture-attendee-list.service';
import { LectureCheckInService } from '@repositories/enrollment/lecture-check-in.service';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import type { LectureModel } from '@repositories/lecture/lecture.service';
import { isDiscussion } from '@repositories/lecture/read-lecture';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { LectureProgramDataService } from '@repositories/program/lecture-program-data.service';
import { VisibleLectureListService } from '@repositories/program/visible-lecture-list.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, distinctUntilChanged, map, type Observable, of, switchMap } from 'rxjs';
import { LectureDatesService } from './lecture-dates.service';
import { type LectureDetails, type LectureDetailView, makeLectureDetailView } from './lecture-detail-view';
import { LectureVideoService } from './lecture-video.service';
import { RoomStreamService } from './room-stream.service';

/** Loads the data of a session's page. It does not wait for speakers and exhibitors: they are added when loaded. */
@Injectable({ providedIn: 'root' })
export class LectureDetailService {
  private readonly login = inject(LoginService);
  private readonly lectures = inject(VisibleLectureListService);
  private readonly programs = inject(LectureProgramDataService);
  private readonly organizations = inject(OrganizationService);
  private readonly profiles = inject(OrgProfileService);
  private readonly vendors = inject(VendorService);
  private readonly checkIns = inject(LectureCheckInService);
  private readonly attendees = inject(LectureAttendeeListService);
  private readonly favorites = inject(FavoriteService);
  private readonly languages = inject(LectureLanguageLabelService);
  private readonly frames = inject(IframeSanitizerService);
  private readonly links = inject(ExternalLinkService);
  private readonly dates = inject(LectureDatesService);
  private readonly videos = inject(LectureVideoService);
  private readonly streams = inject(RoomStreamService);
  private readonly discussions = inject(DiscussionsService);

  view(lecture: LectureModel, { hasSurveyColumn }: { readonly hasSurveyColumn: boolean }): Observable<LectureDetailView> {
    // The programme is requested for this one lecture, so its item is expected at index 0. The `!`
    // only silences the type check: an empty array would make `makeLectureDetailView` throw and
    // end the stream.
    return combineLatest([
      this.programs.programData(lecture.orgEventId.orgId, this.lectures.single(lecture)),
      this.details(lecture, hasSurveyColumn),
    ]).pipe(map(([data, details]) => makeLectureDetailView(data.program.array[0]!, data, details, this.dates)));
  }

  /**
   * The login state, the language label and `surveyIn` are read once, when this is called. If the
   * width for the survey column changes, `view` has to be called again.
   */
  private details(lecture: LectureModel, hasSurveyColumn: boolean): Observable<LectureDetails> {
    const { orgEventId, orgVendorId } = lecture;
    // Someone may speak in the session and in several of its parts. With speakers a, b and a part
    // with b, c, the set asks for a, b, c, each once.
    const speakers = new Set([lecture, ...lecture.partCollection.parts].flatMap((it) => it.speakers));
    // The session's own vendor goes first and is not repeated: 7 with the list 3, 7 gives 7, 3.
    // `makeLectureDetailView` keeps the order of the vendors that it receives.
    const vendors = new Set([...(orgVendorId ? [orgVendorId] : []), ...lecture.vendors]);
    // Values that are known at once are wrapped in `of`, and a list that is not read becomes
    // `of(undefined)`. A source that stayed silent there would hold back the whole page.
    return combineLatest({
      profiles: this.profiles.orgProfileProjectionArray(OrgProfileId.addCommonOrgId(orgEventId.orgId, [...speakers]), true),
      vendors: this.vendors.vendorProjectionArray([...vendors], true),
      checkIns: this.checkInCount(orgEventId),
      // Visitors without an account do not see who takes part.
      attendees: !lecture.orgIsPublished && this.login.isLoggedIn() ? this.attendees.list(orgEventId, true) : of(undefined),
      isFavorite: this.favorites.isFavoriteLecture(orgEventId),
      roomStream: this.streams.streamOf(lecture),
      languages: of(this.languages.label(lecture.orgLanguages, lecture.orgLanguageOther)),
      videoLocale: this.videos.selectedLocale,
      joinButton: isDiscussion(lecture) ? this.discussions.joinButton(lecture) : of({ label: enterSession, isEnabled: true }),
      surveyIn: of(this.surveyIn(lecture.orgSurveyUrl, hasSurveyColumn)),
    });
  }

  /** Only the event's organisers may read it. */
  private checkInCount(orgEventId: OrgEventId) {
    // An organisation that is undefined counts as not organised by the user. Without
    // `distinctUntilChanged`, every update of the organisation would make `switchMap` drop the
    // running count and start another: undefined, admin, admin gives false, true, true, but only
    // two requests.
    return this.organizations.organizationModel(orgEventId.orgId, true).pipe(
      map((organization) => !!organization?.iAmAdmin),
      distinctUntilChanged(),
      switchMap((isOrganiser) => this.checkIns.checkInCount(orgEventId, isOrganiser)),
    );
  }

  /**
   * Undefined means that there is no address or that `addressOf` yields nothing for it. An address
   * that passes there but not in `sanitize` still gives LINK, even with a column. The choice also
   * steers the card, which hides its survey button unless this is LINK.
   */
  private surveyIn(address: string | undefined, hasColumn: boolean): LectureDetails['surveyIn'] {
    if (!address || !this.links.addressOf(address)) return undefined;
    return hasColumn && this.frames.sanitize(address) ? 'FRAME' : 'LINK';
  }
}

/**
 * May stand below the class, since it is read when `details` runs, after the module has been
 * evaluated. The text is looked up once, so translations loaded at run time have to be there
 * before this module.
 */
const enterSession = $localize`:@@lecture_participant_lib.actions.enter_session:Enter session`;

/*
 * Takes a spreadsheet that an organiser has chosen, passes it on as a data URL, and turns the
 * answer into a popup, a toast or a dialog. An abstract base class runs this sequence; its
 * subclasses for sessions, speakers, exhibitors and invitations describe their kind in one object
 * that they hand to its constructor. Where a kind can read its records, they are read before the
 * file is sent and again after it was accepted, and the report comes from comparing the two
 * readings. The readings also attach hints to records, such as a clash in a room. The state they
 * share is a list of organisations with a running import, one list per service.
 */
import { inject, Injectable } from '@angular/core';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { type Refusal, refusalWords } from '@core/requests/refusal';
import type { Mutation } from '@core/store/mutation';
import { SECOND } from '@core/time/time-units';
import { MimeType } from '@core/values/mime-type';
import { type Outcome, outcomeError } from '@core/view-model/user-action';
import { EventState } from '@repositories/event/event-readers';
import { inviteApi } from '@repositories/invite/invite.api';
import { InviteService } from '@repositories/invite/invite.service';
import { inTheWay } from '@repositories/lecture/in-the-way';
import { lectureApi, type LectureJson } from '@repositories/lecture/lecture.api';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { LectureVideo } from '@repositories/lecture/read-lecture';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import { Course } from '@repositories/organization/course';
import { outsideOf } from '@repositories/organization/event-days';
import { MapAvailability } from '@repositories/organization/organization-model';
import { OrganizationService } from '@repositories/organization/organization.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { SpeakerService } from '@repositories/org-profile/speaker.service';
import type { RoomJson } from '@repositories/room/room.api';
import { RoomService } from '@repositories/room/room.service';
import { vendorApi } from '@repositories/vendor/vendor.api';
import { VendorService } from '@repositories/vendor/vendor.service';
import { BehaviorSubject, distinctUntilChanged, filter, forkJoin, lastValueFrom, map, type Observable, skip } from 'rxjs';
import { DialogService } from '../dialogs/dialog.service';
import { ErrorNotificationService } from '../error-notification/error-notification.service';
import type { FileConstraints } from '../file-upload/file-upload-validation.service';
import { ToastService } from '../toasts/toast.service';
import { type ImportedRecord, type ImportHint, type ImportReport, importReport } from './import-report';
import { ImportReportComponent } from './import-report.component';
import { OrgCsvFileDownloadService } from './org-csv-file-download.service';

/**
 * The title of last resort, for a refusal whose reason has no entry among the titles of its kind.
 */
const invalidCsv = $localize`:@@file_transfer_lib.lecture.error.invalid_csv:Invalid CSV`;
const invalidCsvValue = $localize`:@@file_transfer_lib.lecture.error.invalid_value:Invalid CSV value`;
const imported = $localize`:@@file_transfer_lib.imported:The file has been imported.`;
const nothingImported = $localize`:@@file_transfer_lib.nothing_imported:Nothing has been imported.`;
/**
 * A request can break off after the backend has done its work, so this text claims neither success
 * nor failure and sends the user to the table first. A second import on a mere guess could repeat
 * the first.
 */
const unsure = $localize`:@@file_transfer_lib.unsure:We could not confirm whether the file was imported. Please check the table before you import it again.`;

/** What organisers may import. */
export const spreadsheets: FileConstraints = { mimeType: [MimeType.XLSX, MimeType.CSV] };

/**
 * Holds all that differs between the kinds of import. The base class reads nothing else about a
 * kind, so a new one needs a subclass that passes such an object to super.
 */
interface SpreadsheetImport {
  /**
   * Gets the whole file as a data URL, not as rows of text. The observable serves two consumers in
   * addCsv, the error service and the wait for the last value, so a second subscription must not
   * send the file again.
   */
  readonly send: (orgId: string, data: string) => Observable<Mutation<unknown>>;
  /** The titles of the popups about a refusal, by its reason. */
  readonly titles: Readonly<Record<string, string>>;
  /** Downloads what there is as a sheet with the columns that an import takes. */
  readonly template: (orgId: string) => Promise<void>;
  /** What organisers should know before they choose a file. */
  readonly warning?: string;
  /** By which the import is counted: all records as they are now; undefined if they cannot be read. */
  readonly records?: (orgId: string) => Observable<readonly ImportedRecord[] | undefined>;
}

/** Sends a spreadsheet that an organiser has chosen to the backend, which imports all of it or nothing, and says what has become of it. */
export abstract class CsvUpload {
  private readonly errors = inject(ErrorNotificationService);
  private readonly toasts = inject(ToastService);
  private readonly dialogs = inject(DialogService);
  /** The organisation of each running import. */
  private readonly running = new BehaviorSubject<readonly string[]>([]);

  /**
   * The object is kept as it is, and its functions run later, when a user imports or asks for a
   * template.
   */
  constructor(private readonly kind: SpreadsheetImport) {}

  get warning(): string | undefined {
    return this.kind.warning;
  }

  /**
   * Emits the present state at once, then only changes for this organisation. If the list goes
   * from [a] to [a, b], a subscriber for a sees no second true, because distinctUntilChanged
   * swallows it.
   */
  isInProgress(orgId: string): Observable<boolean> {
    return this.running.pipe(
      map((orgIds) => orgIds.includes(orgId)),
      distinctUntilChanged(),
    );
  }

  /** Emits whenever no import runs any more. */
  ended(orgId: string): Observable<unknown> {
    // The first value is the state at the time of subscribing, not an end, so it is dropped.
    // Without a running import the values are false, true, false, and the last one gets through;
    // if an import is running already, they are true, false, with the same result.
    return this.isInProgress(orgId).pipe(
      skip(1),
      filter((isInProgress) => !isInProgress),
    );
  }

  /** Tells the user when it fails. */
  downloadTemplate(orgId: string): Promise<void> {
    return this.kind.template(orgId);
  }

  /** Resolves when the user has been told how it has ended. */
  async addCsv(orgId: string, file: Blob): Promise<void> {
    // Happens before the first await, so isInProgress is already true when the caller gets the
    // promise back.
    this.running.next([...this.running.value, orgId]);
    let before: readonly ImportedRecord[] | undefined;
    // Set from inside the stream below and read after the finally block, as the stream itself
    // hands on undefined for a refusal.
    let refusal: Refusal | undefined;
    try {
      // Has to be finished before the file is sent. A reading that overlaps with the import could
      // already contain new records, and the report would miss them.
      before = await this.records(orgId);
      // The file is read completely before send is called. If it cannot be read, nothing is sent,
      // and the promise of addCsv rejects after the finally block has cleared the progress.
      const end = this.kind.send(orgId, await dataUrl(file)).pipe(
        map((end) => {
          // An error with a reason is a refusal that gets a popup of its own further down, so it
          // is hidden from the error service, which would otherwise get it as well. An error
          // without a reason stays in the stream and is left to that service.
          refusal = end.status === 'ERROR' && end.reason ? end : undefined;
          return refusal ? undefined : end;
        }),
      );
      // Not awaited, because the next line waits for the same stream and decides how to go on.
      void this.errors.follow<Outcome>(end, undefined, unsure);
      // Ends here for an error that the error service has been given, so the user gets no message
      // of success. A refusal arrives as undefined and goes on to its popup. If the stream throws
      // or completes without a value, lastValueFrom rejects, and addCsv with it.
      if (outcomeError(await lastValueFrom(end))) return;
    } finally {
      // Looked up at the end and not remembered from the start, since other imports may have come
      // and gone meanwhile. Just one entry is removed: with two imports of the same organisation,
      // [a, a] becomes [a], and it still counts as in progress.
      const ended = this.running.value.indexOf(orgId);
      this.running.next(this.running.value.filter((_, i) => i !== ended));
    }
    // Runs after the finally block, so the progress has ended by the time the popup appears.
    if (refusal) {
      // The reason is there, since a refusal is kept only if it has one. The words of the backend
      // come first, and general words for the reason stand in when it sent none.
      const title = this.kind.titles[refusal.reason!] ?? invalidCsv;
      return void this.errors.showErrorPopup(`${refusal.message ?? refusalWords(refusal)}\n\n${nothingImported}`, title);
    }
    // Without a first reading there is nothing to compare with, so the second is spared. An empty
    // list is truthy, which means that the first import into an empty table is still compared and
    // counted.
    const after = before && (await this.records(orgId));
    this.tell(before && after && importReport(before, after));
  }

  /**
   * Gives undefined for a kind without records. Otherwise the observable has to complete, as
   * lastValueFrom waits for that; one that stays open would leave addCsv hanging after a
   * successful import.
   */
  private async records(orgId: string): Promise<readonly ImportedRecord[] | undefined> {
    return this.kind.records && lastValueFrom(this.kind.records(orgId));
  }

  /**
   * Without a report the toast merely says that the file was imported.
   */
  private tell(report?: ImportReport): void {
    // Hints take time to read and act on, so they go into a dialog that stays open while the user
    // moves to another page, for example to the form of a session. A report without hints fits
    // into a toast of six seconds.
    if (report?.hints.length) this.dialogs.open(ImportReportComponent, { size: 'small', closeOnNavigation: false, data: report });
    else void this.toasts.simple([imported, report?.text].filter(Boolean).join(' '), 6 * SECOND);
  }
}

/**
 * The text is a function of how many records are concerned and of their titles, so one sentence
 * can speak for a whole group. This one uses the number alone, which also suits records that carry
 * no title.
 */
const unpublished: ImportHint = {
  text: (count) =>
    $localize`:@@file_transfer_lib.imported.unpublished:Not published: ${count}:count:. Participants do not see them yet. Publish them one by one in their forms, or many at once by import, if the exported sheet has a column for this.`,
};

/**
 * Names the sessions instead of counting them, since the organiser has to find them in the file.
 * The hints that ask for a check of the file are marked as warnings; those about unpublished or
 * empty records are not.
 */
const onOtherDays: ImportHint = {
  text: (_, titles) =>
    $localize`:@@file_transfer_lib.imported.other_days:On days that the event does not have: ${titles}:titles:. Please check the dates in the file.`,
  isWarning: true,
};

const inSameRoom: ImportHint = {
  text: (_, titles) =>
    $localize`:@@file_transfer_lib.imported.same_room:At the same time as others in their room: ${titles}:titles:. Please check the rooms and times in the file.`,
  isWarning: true,
};

const withSamePeople: ImportHint = {
  text: (_, titles) =>
    $localize`:@@file_transfer_lib.imported.same_people:At the same time as others with the same speakers: ${titles}:titles:. Please check the speakers and times in the file.`,
  isWarning: true,
};

/**
 * A session without a type counts as hybrid, so this may concern many that were never meant for an
 * online audience. That is why it gives a number and suggests another type.
 */
const emptyHybrid: ImportHint = {
  text: (count) =>
    $localize`:@@file_transfer_lib.imported.empty_online:Hybrid, but without a video or a call: ${count}:count:. People who join online find nothing there. If these sessions take place on site only, change their type one by one in their forms, or many at once by import, if the exported sheet has a column for this.`,
};

/**
 * Here the type was set to online expressly, so the titles are listed and the advice is to add a
 * video or a call.
 */
const emptyOnline: ImportHint = {
  text: (_, titles) =>
    $localize`:@@file_transfer_lib.imported.nothing_online:Online, but without a video or a call: ${titles}:titles:. Participants find nothing there. Choose a video or a call in the forms of these sessions.`,
};

@Injectable({ providedIn: 'root' })
export class LectureCsvUploadService extends CsvUpload {
  /**
   * The services are injected into local variables, because `this` may not be used before super
   * has been called. The functions in the object close over these variables.
   */
  constructor() {
    const lectures = inject(EventLectureService);
    const rooms = inject(RoomService);
    const events = inject(OrganizationService);
    const downloads = inject(OrgCsvFileDownloadService);
    // The titles are keyed by the reasons in the definition of the API, not by strings typed here.
    // A reason without a title still gets the general one.
    const { INVALID_VALUE, INVALID_ROOM, INVALID_SPEAKER, INVALID_DATETIME } = lectureApi.addCsv.reasonEnum;
    super({
      send: (orgId, data) => lectures.addCsv(orgId, data),
      titles: {
        [INVALID_VALUE]: invalidCsvValue,
        [INVALID_ROOM]: $localize`:@@file_transfer_lib.lecture.error.invalid_room:Invalid room`,
        [INVALID_SPEAKER]: $localize`:@@file_transfer_lib.lecture.error.invalid_speaker:Invalid speaker`,
        [INVALID_DATETIME]: $localize`:@@file_transfer_lib.lecture.error.invalid_datetime:Invalid date/time`,
      },
      template: (orgId) => downloads.downloadOrgLectureCsv(orgId, SpreadsheetFormat.XLSX),
      warning: $localize`:@@file_transfer_lib.lecture.warning:If a session gets another time or room, the people concerned get an email, unless they have turned that off.`,
      // Waits for sessions and rooms together: forkJoin emits once, when both have completed. The
      // rooms are needed only to tell whether a room has a stream to show.
      records: (orgId) =>
        forkJoin([lectures.latest(orgId), rooms.latest(orgId)]).pipe(
          map(([sessions, places]) => {
            // Read once for each reading, after the sessions have arrived, so that all of them are
            // measured against the same event.
            const event = events.now(orgId);
            const isOutside = outsideOf(event);
            // The empty list merely satisfies the function. If the sessions could not be read, the
            // result below is still undefined and not an empty list, which would look like a table
            // without records.
            const clashesOf = clashesAmong(sessions ?? []);
            // One session can collect several hints, for example for a wrong day, a shared room
            // and not being published. Hints about missing online content require a hybrid event
            // and a session that is not cancelled; if the event is unknown, they are left out.
            return sessions?.map((session) => ({
              ...{ id: session.eventId, mtime: session.mtime, title: session.name, start: session.period.start },
              hints: [
                ...(isOutside(new Date(session.period.start)) ? [onOtherDays] : []),
                ...clashesOf(session),
                ...(session.orgIsPublished ? [] : [unpublished]),
                ...(event?.course === Course.HYBRID && isHeld(session) ? emptyHints(session, places) : []),
              ],
            }));
          }),
        ),
    });
  }
}

/**
 * A session without a state counts as taking place.
 */
function isHeld({ eventState }: LectureJson): boolean {
  return !eventState || EventState.fromJson(eventState) !== EventState.CANCELED;
}

/** About a session that people join online, where they would find nothing. */
function emptyHints(session: LectureJson, rooms: readonly RoomJson[] | undefined): readonly ImportHint[] {
  // Missing fields get the defaults that the checks below rely on. A session with neither type,
  // call nor video thus counts as hybrid with nothing online, and gets emptyHybrid.
  const { course = 'HYBRID', phone = 'NONE', speedDate } = session;
  // One of these is enough to stay silent: nobody joins online, there is a call, speed dating is
  // on, or there is a video.
  if (course === 'ON_PREMISE' || phone !== 'NONE' || speedDate?.isEnabled || hasVideo(session, rooms)) return [];
  return [course === 'ONLINE' ? emptyOnline : emptyHybrid];
}

/** The rooms are undefined if they could not be read. */
function hasVideo({ lectureVideo = 'NONE', orgRoomId }: LectureJson, rooms?: readonly RoomJson[]): boolean {
  const choice = LectureVideo.fromJson(lectureVideo);
  // Without a list of rooms, a session that shows the stream of its room is given the benefit of
  // the doubt: ROOM_STREAM differs from NONE, so the answer is true and no hint appears.
  if (choice !== LectureVideo.ROOM_STREAM || !rooms) return choice !== LectureVideo.NONE;
  // The choice alone is not enough. If the session is in room r1, and r1 has neither a video nor a
  // livestream, people online would see nothing, and the answer is false.
  return rooms.some(({ roomId, video, livestreamId }) => roomId === orgRoomId && (video || livestreamId));
}

/** What a session has in common with others that take place at the same time. */
function clashesAmong(sessions: readonly LectureJson[]): (session: LectureJson) => readonly ImportHint[] {
  // Built once and used for each session that is asked about. Membership goes by object identity,
  // so the returned function must get the very objects of this list; a copy would count as not
  // held and get no hints.
  const held = new Set(sessions.filter(isHeld));
  return (session) => {
    if (!held.has(session)) return [];
    const { period, orgRoomId } = session;
    const people = session.speakers ?? [];
    // The comparisons are strict, so sessions that follow each other directly do not clash: with
    // 10 to 11 and 11 to 12, the start at 11 is not before the end at 11. With 10 to 11 and 10:30
    // to 12, both conditions hold.
    const others = [...held].filter((it) => it !== session && it.period.start < period.end && period.start < it.period.end);
    // The two hints are independent, so a session can get both. Without speakers it never gets the
    // second one. As each session is checked in turn, two that share a speaker are both reported.
    return [
      ...(inTheWay(others, session, orgRoomId).length ? [inSameRoom] : []),
      ...(others.some((it) => it.speakers?.some((id) => people.includes(id))) ? [withSamePeople] : []),
    ];
  };
}

/**
 * Sends through one service and reads through another. The records carry no title, which is enough
 * here, as their one possible hint goes by number.
 */
@Injectable({ providedIn: 'root' })
export class SpeakerCsvUploadService extends CsvUpload {
  constructor() {
    const speakers = inject(SpeakerService);
    const people = inject(OrgProfileService);
    const downloads = inject(OrgCsvFileDownloadService);
    const { INVALID_CSV, INVALID_VALUE } = orgProfileApi.addCsv.reasonEnum;
    super({
      send: (orgId, data) => speakers.addCsv(orgId, data),
      titles: {
        [INVALID_CSV]: $localize`:@@file_transfer_lib.speaker.error.invalid_label:Invalid CSV labels`,
        [INVALID_VALUE]: invalidCsvValue,
      },
      // No selection is passed, so the sheet is not narrowed to chosen people.
      template: (orgId) => downloads.downloadSelectedOrgSpeakerCsv(orgId, undefined, SpreadsheetFormat.XLSX),
      records: (orgId) =>
        people
          .latest(orgId)
          .pipe(
            map((found) =>
              found?.map(({ profileId, mtime, isPublished }) => ({ id: profileId, mtime, hints: isPublished ? [] : [unpublished] })),
            ),
          ),
    });
  }
}

const unpublishedExhibitors: ImportHint = {
  text: (count) =>
    $localize`:@@file_transfer_lib.imported.unpublished_exhibitors:Not published: ${count}:count:. Participants do not see them yet. Select them in the table, and press “Publish”.`,
};

/**
 * Not given when the event combines its directories, or when the exhibitor is a vendor, a sponsor
 * or has a VIP spot.
 */
const withoutCategory: ImportHint = {
  text: (count) =>
    $localize`:@@file_transfer_lib.imported.uncategorised:Without a category: ${count}:count:. Participants find them in no directory, even when they are published. Choose a category in their forms, or enter its name in the sheet and import that again. New categories are added under “Settings”.`,
};

/**
 * Covers two cases that look alike to participants: the map has the exhibitor at a different
 * booth, or has no place for it.
 */
const elsewhereOnMap: ImportHint = {
  text: (count) =>
    $localize`:@@file_transfer_lib.imported.elsewhere_on_map:On the map at another booth, or not yet: ${count}:count:. Participants see the place on the map, not the one in the file.`,
};

@Injectable({ providedIn: 'root' })
export class VendorCsvUploadService extends CsvUpload {
  constructor() {
    const vendors = inject(VendorService);
    const events = inject(OrganizationService);
    const downloads = inject(OrgCsvFileDownloadService);
    const { INVALID_VALUE, INVALID_EXHIBITOR, INVALID_SPONSOR } = vendorApi.addCsv.reasonEnum;
    super({
      send: (orgId, data) => vendors.addCsv(orgId, data),
      titles: {
        [INVALID_VALUE]: $localize`:@@file_transfer_lib.vendor.error.invalid_value:Invalid value`,
        [INVALID_EXHIBITOR]: $localize`:@@file_transfer_lib.vendor.error.invalid_exhibitor:Invalid exhibitor`,
        [INVALID_SPONSOR]: $localize`:@@file_transfer_lib.vendor.error.invalid_sponsor:Invalid sponsor`,
      },
      template: (orgId) => downloads.downloadOrgVendorCsv(orgId, SpreadsheetFormat.XLSX),
      records: (orgId) =>
        vendors.latest(orgId).pipe(
          map((found) => {
            const event = events.now(orgId);
            const isCombined = event?.isVendorSponsorCombined; // into one directory, which has all of them
            // False for an unknown event too, so that nobody is told about a map that may not
            // exist.
            const hasMap = event?.mapConfig.availability === MapAvailability.ENABLED;
            // The booth is compared exactly with the name on the map. Booth A1 against B2 gives
            // the map hint, and so does A1 without a mapRef, where the other side is undefined. An
            // exhibitor without a booth gets none.
            return found?.map(({ vendorId, mtime, isPublished, vendor, sponsor, hasVipSpot, booth, mapRef }) => ({
              ...{ id: vendorId, mtime },
              hints: [
                ...(isPublished ? [] : [unpublishedExhibitors]),
                ...(isCombined || vendor || sponsor || hasVipSpot ? [] : [withoutCategory]),
                ...(hasMap && booth && booth !== mapRef?.featureName ? [elsewhereOnMap] : []),
              ],
            }));
          }),
        ),
    });
  }
}

/** The backend adds invitations one after the other, when the import has ended. */
@Injectable({ providedIn: 'root' })
export class InviteCsvUploadService extends CsvUpload {
  /**
   * Leaves out the records on purpose of correctness: a reading right after the answer could miss
   * invitations that are still being added. The user therefore gets the plain toast without
   * numbers.
   */
  constructor() {
    const invites = inject(InviteService);
    const downloads = inject(OrgCsvFileDownloadService);
    // Used for every reason that the API lists, so a new reason gets it without a change here. The
    // text of the popup still tells them apart.
    const title = $localize`:@@file_transfer_lib.invite.error:Error in invite spreadsheet upload`;
    super({
      send: (orgId, data) => invites.addCsv(orgId, data),
      titles: Object.fromEntries(inviteApi.addCsv.reasonEnum.values.map((reason) => [reason, title])),
      template: (orgId) => downloads.downloadOrgInviteCsv(orgId, undefined, SpreadsheetFormat.XLSX),
    });
  }
}

/**
 * Wraps the event-based FileReader in a promise. The result starts with the media type, as in
 * data:text/csv;base64, and the content follows in Base64.
 */
function dataUrl(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    // The cast holds because readAsDataURL yields a string; other ways of reading would yield a
    // buffer.
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error!);
    reader.readAsDataURL(file);
  });
}

import { inject, Injectable } from '@angular/core';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import type { Mutation } from '@core/store/entity-store';
import { isUncertain, somethingWentWrong } from '@core/view-model/user-action';
import { inviteApi } from '@repositories/invite/invite.api';
import { InviteService } from '@repositories/invite/invite.service';
import { lectureApi } from '@repositories/lecture/lecture.api';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import { SpeakerService } from '@repositories/org-profile/speaker.service';
import { vendorApi } from '@repositories/vendor/vendor.api';
import { VendorService } from '@repositories/vendor/vendor.service';
import { BehaviorSubject, distinctUntilChanged, filter, lastValueFrom, map, type Observable, skip } from 'rxjs';
import { ErrorNotificationService } from '../error-notification/error-notification.service';
import { ToastService } from '../toasts/toast.service';

const invalidCsv = $localize`:@@file_transfer_lib.lecture.error.invalid_csv:Invalid CSV`;
const invalidCsvValue = $localize`:@@file_transfer_lib.lecture.error.invalid_value:Invalid CSV value`;
const unsure = $localize`:@@file_transfer_lib.unsure:We could not confirm whether the file was imported. Please check the table before you import it again.`;

type Titles = Readonly<Record<string, string>>;

/** Sends a spreadsheet that an organiser has chosen to the backend, which imports all of it or nothing, and says what was wrong. */
export abstract class CsvUpload {
  private readonly errors = inject(ErrorNotificationService);
  private readonly toasts = inject(ToastService);
  /** The organisation of each running import. */
  private readonly running = new BehaviorSubject<readonly string[]>([]);

  /** `titles` has those of the popups about a refusal, by its reason. */
  constructor(
    private readonly send: (orgId: string, data: string) => Observable<Mutation<unknown>>,
    private readonly titles: Titles,
  ) {}

  isInProgress(orgId: string): Observable<boolean> {
    return this.running.pipe(
      map((orgIds) => orgIds.includes(orgId)),
      distinctUntilChanged(),
    );
  }

  /** Emits whenever no import runs any more. */
  ended(orgId: string): Observable<unknown> {
    return this.isInProgress(orgId).pipe(
      skip(1),
      filter((isInProgress) => !isInProgress),
    );
  }

  /** Resolves when the backend has answered. */
  async addCsv(orgId: string, file: Blob): Promise<void> {
    this.running.next([...this.running.value, orgId]);
    try {
      const end = await lastValueFrom(this.send(orgId, await dataUrl(file)));
      if (end.status !== 'ERROR') void this.toasts.simple($localize`:@@file_transfer_lib.imported:The file has been imported.`);
      else void this.errors.showErrorPopup(isUncertain(end) ? unsure : (end.message ?? linkErrorText(end)), this.titleOf(end.reason));
    } finally {
      const ended = this.running.value.indexOf(orgId);
      this.running.next(this.running.value.filter((_, i) => i !== ended));
    }
  }

  private titleOf(reason?: string): string {
    return reason ? (this.titles[reason] ?? invalidCsv) : somethingWentWrong;
  }
}

@Injectable({ providedIn: 'root' })
export class LectureCsvUploadService extends CsvUpload {
  constructor() {
    const lectures = inject(EventLectureService);
    const { INVALID_VALUE, INVALID_ROOM, INVALID_SPEAKER, INVALID_DATETIME } = lectureApi.addCsv.reasonEnum;
    super((orgId, data) => lectures.addCsv(orgId, data), {
      [INVALID_VALUE]: invalidCsvValue,
      [INVALID_ROOM]: $localize`:@@file_transfer_lib.lecture.error.invalid_room:Invalid room`,
      [INVALID_SPEAKER]: $localize`:@@file_transfer_lib.lecture.error.invalid_speaker:Invalid speaker`,
      [INVALID_DATETIME]: $localize`:@@file_transfer_lib.lecture.error.invalid_datetime:Invalid date/time`,
    });
  }
}

@Injectable({ providedIn: 'root' })
export class SpeakerCsvUploadService extends CsvUpload {
  constructor() {
    const speakers = inject(SpeakerService);
    const { INVALID_CSV, INVALID_VALUE } = orgProfileApi.addCsv.reasonEnum;
    super((orgId, data) => speakers.addCsv(orgId, data), {
      [INVALID_CSV]: $localize`:@@file_transfer_lib.speaker.error.invalid_label:Invalid CSV labels`,
      [INVALID_VALUE]: invalidCsvValue,
    });
  }
}

@Injectable({ providedIn: 'root' })
export class VendorCsvUploadService extends CsvUpload {
  constructor() {
    const vendors = inject(VendorService);
    const { INVALID_VALUE, INVALID_EXHIBITOR, INVALID_SPONSOR } = vendorApi.addCsv.reasonEnum;
    super((orgId, data) => vendors.addCsv(orgId, data), {
      [INVALID_VALUE]: $localize`:@@file_transfer_lib.vendor.error.invalid_value:Invalid value`,
      [INVALID_EXHIBITOR]: $localize`:@@file_transfer_lib.vendor.error.invalid_exhibitor:Invalid exhibitor`,
      [INVALID_SPONSOR]: $localize`:@@file_transfer_lib.vendor.error.invalid_sponsor:Invalid sponsor`,
    });
  }
}

@Injectable({ providedIn: 'root' })
export class InviteCsvUploadService extends CsvUpload {
  constructor() {
    const invites = inject(InviteService);
    const title = $localize`:@@file_transfer_lib.invite.error:Error in invite spreadsheet upload`;
    const reasons = inviteApi.addCsv.reasonEnum.values;
    super((orgId, data) => invites.addCsv(orgId, data), Object.fromEntries(reasons.map((reason) => [reason, title])));
  }
}

function dataUrl(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error!);
    reader.readAsDataURL(file);
  });
}

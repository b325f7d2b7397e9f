import { TestBed } from '@angular/core/testing';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { firstValueFrom, Subject } from 'rxjs';
import { ErrorNotificationService } from '../error-notification/error-notification.service';
import { ToastService } from '../toasts/toast.service';
import { InviteCsvUploadService, LectureCsvUploadService, SpeakerCsvUploadService, VendorCsvUploadService } from './csv-uploads';

const showErrorPopup = vi.fn();
let answers: Subject<object>[];

beforeEach(() => {
  showErrorPopup.mockReset();
  answers = [];
  const post = () => answers[answers.push(new Subject()) - 1];
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(),
      { provide: HttpApiCallService, useValue: { post } },
      { provide: ErrorNotificationService, useValue: { showErrorPopup } },
      { provide: ToastService, useValue: { simple: vi.fn() } },
    ],
  });
});

async function answer(i: number, reply: object): Promise<void> {
  await vi.waitFor(() => expect(answers.length).toBeGreaterThan(i));
  answers[i]!.next(reply);
  answers[i]!.complete();
}

it.each([
  [LectureCsvUploadService, 'AddCsvLectureReason.INVALID_ROOM', 'Invalid room'],
  [LectureCsvUploadService, 'AddCsvLectureReason.INVALID_CSV', 'Invalid CSV'],
  [LectureCsvUploadService, 'AddCsvLectureReason.FORBIDDEN', 'Invalid CSV'],
  [SpeakerCsvUploadService, 'AddCsvOrgSpeakerReason.INVALID_CSV', 'Invalid CSV labels'],
  [SpeakerCsvUploadService, 'AddCsvOrgSpeakerReason.PHOTO_NOT_FOUND', 'Invalid CSV'],
  [VendorCsvUploadService, 'AddCsvVendorReason.INVALID_SPONSOR', 'Invalid sponsor'],
  [InviteCsvUploadService, 'AddCsvOrgInviteReason.INVALID_VALUE', 'Error in invite spreadsheet upload'],
])('%o names what is wrong: %s', async (service, reason, title) => {
  const end = TestBed.inject<LectureCsvUploadService>(service).addCsv('expo', new Blob(['rows']));
  await answer(0, { success: false, reason, message: 'Line 3' });
  await end;
  expect(showErrorPopup).toHaveBeenCalledExactlyOnceWith('Line 3', title);
});

it('an event is busy until all of its own imports have ended', async () => {
  const uploads = TestBed.inject(LectureCsvUploadService);
  const isBusy = (orgId: string) => firstValueFrom(uploads.isInProgress(orgId));
  const ends = ['a', 'b'].map((text) => uploads.addCsv('expo', new Blob([text])));
  expect([await isBusy('expo'), await isBusy('summit')]).toEqual([true, false]);
  await answer(0, { success: true });
  await ends[0];
  expect(await isBusy('expo')).toBe(true);
  await answer(1, { success: false });
  await ends[1];
  expect(await isBusy('expo')).toBe(false);
});

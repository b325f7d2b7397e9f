/*
 * Plays an organiser at the door of a session where two people hold their codes before the camera,
 * and checks which check-ins are sent. Only requests, camera and routes are replaced. The question
 * is the real popup, whose buttons are pressed in the document. Fake time drives both the scans
 * and the pause after an answer.
 */
import { TestBed } from '@angular/core/testing';
import { CameraService } from '@core/config/camera.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { SECOND } from '@core/time/time-units';
import { QrCodeScannerViewModel } from '@features/qr-scan/shared/qr-code-scanner.view-model';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { provideScreen } from '@navigation/screens/inject-screen.testing';
import { OrgAdminMenuLibRouteService } from '@navigation/screens/org-admin-menu-lib-route.service';
import { ProgramLibRouteService, programScreens } from '@navigation/screens/program-lib-route.service';
import { TicketScanLibRouteService } from '@navigation/screens/ticket-scan-lib-route.service';
import { enrollmentApi } from '@repositories/enrollment/enrollment.api';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { of } from 'rxjs';
import { CheckInScanViewModel } from './check-in-scan.view-model';

it('lets nobody in by the answer to a question about somebody else, who keeps their code in view', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const sent: string[] = [];
  const post = ({ url }: { url: string }, { code, force }: { code: string; force: boolean }) => {
    // Other requests fail and are not recorded, so `sent` holds nothing but check-ins.
    if (url !== enrollmentApi.checkIn.url) return of({ success: false });
    sent.push(`${code} ${force}`);
    // The first try finds the person not enrolled, which raises the question. Only the forced one
    // lets them in.
    return of({
      success: true,
      resolution: force ? 'CHECKED_IN' : 'NOT_ENROLLED',
      profile: { profileId: code, mtime: 1, firstName: code },
    });
  };
  TestBed.configureTestingModule({
    providers: [
      CheckInScanViewModel,
      QrCodeScannerViewModel,
      provideIcons(),
      provideScreen(programScreens.detail, { orgId: 'expo', eventId: 'talk' }),
      { provide: CameraService, useValue: { picture: of(undefined), cameras: of([]) } },
      { provide: HttpApiCallService, useValue: { post } },
      ...[HistoryRouteService, OrgAdminMenuLibRouteService, ProgramLibRouteService, TicketScanLibRouteService].map((provide) => ({
        provide,
        useValue: {},
      })),
    ],
  });
  const viewModel = TestBed.inject(CheckInScanViewModel);
  /** The camera reads them in turn, again and again. */
  const show = async (seconds: number, ...codes: readonly string[]) => {
    // Five scans a second: one second of 'T1001' and 'T1002' reads T1001 three times and T1002
    // twice.
    for (let i = 0; i < seconds * 5; i++) {
      viewModel.handle({ type: 'SCANNER', action: { type: 'SCAN', text: codes[i % codes.length]! } });
      await vi.advanceTimersByTimeAsync(SECOND / 5);
    }
  };
  // Throws if there is no such button, so the test also fails when the question is not open.
  const press = (name: string) => [...document.querySelectorAll('button')].find((it) => it.textContent?.trim() === name)!.click();

  await show(1, 'T1001');
  // Far longer than the five seconds for duplicates, so it is the open question that holds the
  // codes back.
  await show(20, 'T1001', 'T1002', 'Hello');
  press('Check in anyway');
  await show(1, 'T1001', 'T1002');
  expect(sent).toHaveLength(2); // a second press would count for the next one
  // The pause is over during this time, and T1002 gets their turn without being forced.
  await show(4, 'T1001', 'T1002');
  expect(sent).toEqual(['T1001 false', 'T1001 true', 'T1002 false']);
  press('Stand by');
  // Four seconds, less than the five for which the scanner is told to treat a code as a duplicate.
  await show(4, 'T1002');
  expect(sent).toHaveLength(3);
});

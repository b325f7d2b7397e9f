import { TestBed } from '@angular/core/testing';
import { MATERIAL_ANIMATIONS } from '@angular/material/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { OrgEventId } from '@core/ids/org-ids';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { EnrollmentState } from '@repositories/enrollment/enrollment.api';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { LectureActionsComponent } from './lecture-actions.component';
import type { LectureEnrollmentView } from './lecture-enrollment-view';

it.each([false, true])('The choices close with the reason when the session is cancelled (on a phone: %s)', async (isPhone) => {
  const simple = vi.fn(() => Promise.resolve());
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(),
      provideIcons(),
      { provide: DeviceDetectService, useValue: { isPhone } },
      { provide: ToastService, useValue: { simple } },
      { provide: MATERIAL_ANIMATIONS, useValue: { animationsDisabled: true } },
    ],
  });
  const view: LectureEnrollmentView = {
    orgEventId: OrgEventId.make('expo', 'talk'),
    enrollmentState: EnrollmentState.NONE,
    enrollmentLabel: '',
    isLocal: false,
    isInProgress: false,
    showPersonalInvitation: false,
    isDeclined: false,
    participate: { visibility: 'OPEN_OVERLAY', joinOnPremise: true, joinOnline: true, notAttending: false, isInvite: false },
    remove: { showButton: false, isInvite: false },
    showCancelButton: false,
    showICalButton: false,
  };
  const fixture = TestBed.createComponent(LectureActionsComponent);
  document.body.append(fixture.nativeElement as HTMLElement);
  fixture.componentRef.setInput('view', view);
  await fixture.whenStable();
  (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
  const isOpen = () => document.querySelector('.cdk-overlay-container')?.textContent?.includes('Join online') ?? false;
  await expect.poll(isOpen).toBe(true);
  expect(simple).not.toHaveBeenCalled();

  TestBed.inject(EventLectureService).put(
    'expo',
    [{ orgId: 'expo', eventId: 'talk', mtime: 1, period: { start: 0, end: 1 }, eventState: 'CANCELED' }],
    {},
  );
  fixture.componentRef.setInput('view', { ...view, participate: { visibility: 'HIDDEN' } });
  await fixture.whenStable();
  await expect.poll(isOpen).toBe(false);
  expect(simple).toHaveBeenCalledExactlyOnceWith('This session was cancelled.');
});

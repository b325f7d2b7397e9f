import { TestBed } from '@angular/core/testing';
import { MATERIAL_ANIMATIONS } from '@angular/material/core';
import { provideDeployment } from '@core/config/deployment.testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { fakeResizeObserver } from '@ui-kit/layout/content-size.testing';
import { EnrollmentConfirmationDialogService } from './enrollment-confirmation-dialog.service';

const button = (name: string) => [...document.querySelectorAll('button')].find((it) => it.textContent?.trim() === name)!;

it('The question about overlapping sessions that cannot be loaded can only be answered with no', async () => {
  TestBed.configureTestingModule({
    providers: [provideStoreWith(), { provide: MATERIAL_ANIMATIONS, useValue: { animationsDisabled: true } }],
  });
  const request = {
    requestType: 'WILL_UNSUBSCRIBE',
    chatId: 'LECTURE-expo-new',
    isLocal: true,
    isAdd: true,
    orgId: 'expo',
    events: ['old'],
  } as const;
  const answer = TestBed.inject(EnrollmentConfirmationDialogService).openDialog(request);

  await vi.waitFor(() => expect(document.querySelector('[role=alert]')?.textContent).toContain('could not be loaded'), 3000);
  expect(button('Continue').disabled).toBe(true);
  button('Cancel').click();
  expect(await answer).toBe(false);
});

it.each([
  ['hybrid', 'HYBRID', 'Join online', true],
  ['hybrid, but the user stays away after all', 'HYBRID', 'Cancel', false],
  ['on site', 'ON_PREMISE', 'OK', false],
] as const)('When all seats are taken in a session that is %s', async (_, course, label, isJoining) => {
  TestBed.configureTestingModule({
    providers: [provideStoreWith(), { provide: MATERIAL_ANIMATIONS, useValue: { animationsDisabled: true } }],
  });
  TestBed.inject(OrganizationService).put('', [{ orgId: 'expo', mtime: 1, course: 'HYBRID' }], {});
  TestBed.inject(EventLectureService).put('expo', [{ orgId: 'expo', eventId: 'talk', mtime: 1, period: { start: 0, end: 1 }, course }], {});
  const request = { requestType: 'CAPACITY_REACHED', chatId: 'LECTURE-expo-talk', isLocal: true, isAdd: true } as const;
  const answer = TestBed.inject(EnrollmentConfirmationDialogService).openDialog(request);
  await vi.waitFor(() => expect(button(label)).toBeDefined());
  button(label).click();
  expect(await answer).toBe(isJoining);
});

it.each([
  ['LECTURE-summit-talk', 'Ask at the door.'],
  ['LECTURE-expo-talk', 'Unfortunately the session is full'],
  ['ORGA-summit', 'Unfortunately the session is full'],
])('When %s is full, the notice says "%s"', async (chatId, text) => {
  fakeResizeObserver();
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(),
      provideDeployment({ sessionFullTexts: { summit: '<p>Ask <b>at the door</b>.</p>' } }),
      { provide: MATERIAL_ANIMATIONS, useValue: { animationsDisabled: true } },
    ],
  });
  const answer = TestBed.inject(EnrollmentConfirmationDialogService).openDialog({
    requestType: 'CAPACITY_REACHED',
    chatId,
    isLocal: true,
    isAdd: true,
  });
  await vi.waitFor(() => expect(document.querySelector('[role=dialog]')?.textContent).toContain(text));
  button('OK').click();
  expect(await answer).toBe(false);
});

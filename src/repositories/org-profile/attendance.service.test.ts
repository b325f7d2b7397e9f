/*
 * Checks `isLocal` for participants, for a user without a profile and for an anonymous visitor.
 * The login comes from an encoded token, the profile from the store, and the event from a subject
 * that stays undefined until after the question has been asked, so the answer has to wait for it.
 */
import { TestBed } from '@angular/core/testing';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { encodeJwt } from '@core/session/jwt.testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { BehaviorSubject } from 'rxjs';
import { Course } from '../organization/course';
import { OrganizationService } from '../organization/organization.service';
import { AttendanceService } from './attendance.service';
import { OrgProfileService } from './org-profile.service';

describe('AttendanceService', () => {
  const ann = { accountId: 'ann', profileId: 'ann', scope: ['LOGIN'] };
  const visitor = { sub: 'anon', orgId: 'expo', configId: 'open', scope: ['ORG_ANON'] };

  beforeEach(() => vi.useFakeTimers());
  afterEach(() => {
    vi.useRealTimers();
    localStorage.clear();
  });

  it.each([
    ['a participant who comes to a hybrid event', ann, Course.HYBRID, { isLocalWhenHybrid: true }, true],
    ['a participant who stays at home', ann, Course.HYBRID, { isLocalWhenHybrid: false }, false],
    ['a participant of an event on site', ann, Course.ON_PREMISE, {}, true],
    ['a user who has no profile in it', ann, Course.ON_PREMISE, undefined, false],
    ['an anonymous visitor', visitor, Course.ON_PREMISE, undefined, false],
  ])('knows where to count %s', async (_, claims, course, profile, expected) => {
    const org = new BehaviorSubject<object | undefined>(undefined);
    TestBed.configureTestingModule({
      providers: [
        provideStoreWith(() => ({ success: false, reason: 'NOT_FOUND' })),
        { provide: OrganizationService, useValue: { organizationModel: () => org } },
      ],
    });
    // The login has to be in place before `isLocal` is called, which looks at it once, at its
    // start.
    TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt(claims));
    // Without this put, a read of the profile is answered with NOT_FOUND, which has to end in
    // false and not in a promise that stays pending.
    if (profile) TestBed.inject(OrgProfileService).put('expo', [{ profileId: 'ann', mtime: 1, tickets: [], ...profile }], {});

    const isLocal = TestBed.inject(AttendanceService).isLocal('expo');
    // The event is still undefined while this second passes. An `isLocal` that took the first pair
    // of values would settle on false here and fail the cases that expect true.
    await vi.advanceTimersByTimeAsync(1000);
    org.next({ course, isNormal: () => true });
    expect(await isLocal).toBe(expected);
  });
});

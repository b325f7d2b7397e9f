import { TestBed } from '@angular/core/testing';
import type { Call } from '@core/requests/call';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import type { StaffItemView } from '@features/participants/shared/contact/staff-item';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import { profileApi } from '@repositories/org-profile/profile.api';
import { map } from 'rxjs';
import { PageStaffService } from './page-staff.service';

it('lists the contacts in their order, also those outside of the event', () => {
  vi.useFakeTimers();
  const answer = ({ url }: Call<object, object>, request: object) => {
    const { profileIdList = [] } = request as { readonly profileIdList?: readonly string[] };
    const known = url === orgProfileApi.read.url ? ['olga'] : url === profileApi.read.url ? ['driver'] : [];
    const read = (profileId: string) =>
      known.includes(profileId)
        ? { success: true, model: { profileId, mtime: 1, firstName: profileId, isRegistered: true, tickets: [] } }
        : { success: false, reason: 'NOT_FOUND' };
    return { success: true, profileById: Object.fromEntries(profileIdList.map((id) => [id, read(id)])) };
  };
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(answer),
      { provide: LoginService, useValue: { isLoggedIn: () => true, profileId: () => 'anna' } },
      { provide: OrgAccessPermissionsService, useValue: { orgAnonConfigOrFalse: () => map(() => false) } },
    ],
  });
  let staff: readonly StaffItemView[] = [];
  TestBed.inject(PageStaffService)
    .staff('expo', ['driver', 'nobody', 'olga'])
    .subscribe((it) => (staff = it));
  vi.advanceTimersByTime(1000); // requests are gathered
  vi.useRealTimers();
  expect(staff.map(({ profileId, person, buttons }) => [profileId, person.fullName, buttons.map(({ label }) => label)])).toEqual([
    ['driver', 'driver', []],
    ['olga', 'olga', ['Chat']],
  ]);
});

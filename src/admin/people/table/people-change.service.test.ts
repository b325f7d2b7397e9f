import { TestBed } from '@angular/core/testing';
import { OrgProfileId } from '@core/ids/org-ids';
import type { Mutation } from '@core/store/entity-store';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { ConfirmationDialogService } from '@ui-kit/dialogs/confirmation-dialog.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { of } from 'rxjs';
import { PeopleChangeService } from './people-change.service';

const done: Mutation = { status: 'SUCCESS', model: undefined };
const refused: Mutation = { status: 'ERROR', reason: 'REFUSED' };
const lost: Mutation = { status: 'ERROR' };

it.each([
  { name: 'all works', isConfirmed: true, ends: [done, done, done], tried: 3, told: undefined },
  { name: 'the user does not want it', isConfirmed: false, ends: [done, done, done], tried: 0, told: undefined },
  { name: 'one is refused', isConfirmed: true, ends: [done, refused, done], tried: 3, told: '1 of 3 (Person 1). REFUSED' },
  { name: 'the connection is lost', isConfirmed: true, ends: [done, lost, done], tried: 2, told: '2 of 3 (Person 1, Person 2). no answer' },
])('tries everybody once, and tells for whom it has failed: $name', async ({ isConfirmed, ends, tried, told }) => {
  const showErrorPopup = vi.fn();
  const orgProfileProjectionArray = (ids: readonly OrgProfileId[]) => of(ids.map((it) => ({ fullName: `Person ${it.profileId}` })));
  TestBed.configureTestingModule({
    providers: [
      { provide: ConfirmationDialogService, useValue: { open: () => (isConfirmed ? Promise.resolve() : Promise.reject()) } },
      { provide: ErrorNotificationService, useValue: { showErrorPopup } },
      { provide: OrgProfileService, useValue: { orgProfileProjectionArray } },
    ],
  });
  const changes = TestBed.inject(PeopleChangeService);
  const change = vi.fn(({ profileId }: OrgProfileId) => of(ends[Number(profileId)]!));
  const ids = ends.map((_, i) => OrgProfileId.make('expo', `${i}`));
  const isDone = await changes.run(ids, {
    question: { text: '' },
    change,
    failed: (failed, count) => `${failed} of ${count}`,
    refused: ({ reason = 'no answer' }) => reason,
  });
  expect([isDone, change.mock.calls.length, changes.progress()]).toEqual([isConfirmed, tried, undefined]);
  expect(showErrorPopup.mock.calls).toEqual(told ? [[told]] : []);
});

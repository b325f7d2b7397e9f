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
const failed: Mutation = { status: 'ERROR' };
const lost: Mutation = { status: 'ERROR', isUncertain: true };

it.each([
  { name: 'all works', ends: [done, done, done], tried: 3, left: [], told: undefined },
  { name: 'the user does not want it', isConfirmed: false, ends: [done, done, done], tried: 0, left: undefined, told: undefined },
  { name: 'one is refused', ends: [done, refused, done], tried: 3, left: ['1'], told: '1 of 3 (Person 1). REFUSED' },
  {
    name: 'there is no connection',
    ends: [done, failed, done],
    tried: 2,
    left: ['1', '2'],
    told: '2 of 3 (Person 1, Person 2). no answer',
  },
  {
    name: 'an answer is lost',
    ends: [refused, lost, done],
    tried: 2,
    left: ['0', '2'],
    told: '2 of 3 (Person 0, Person 2). REFUSED Person 1?',
  },
  { name: 'the last answer is lost', ends: [done, lost], tried: 2, left: [], told: 'Person 1?' },
])('tries everybody once, and tells for whom it has failed: $name', async ({ isConfirmed = true, ends, tried, left, told }) => {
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
  const rest = await changes.run(ids, {
    question: { text: '' },
    change,
    failed: (failed, count) => `${failed} of ${count}`,
    refused: ({ reason = 'no answer' }) => reason,
    unsure: (name) => `${name}?`,
  });
  expect([rest?.map((it) => it.profileId), change.mock.calls.length, changes.progress()]).toEqual([left, tried, undefined]);
  expect(showErrorPopup.mock.calls).toEqual(told ? [[told]] : []);
});

/*
 * Checks who gets to edit a group, with anna signed in and the services replaced by stubs: as one
 * of the admins she gets the group, otherwise an error.
 */
import { TestBed } from '@angular/core/testing';
import { LoginService } from '@core/session/login.service';
import { GroupService } from '@repositories/group/group.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { firstValueFrom, of } from 'rxjs';
import { GroupEditViewModel } from './group-edit.view-model';

it.each([
  ['opens for an administrator', ['ben', 'anna'], { group: { admins: ['ben', 'anna'] } }],
  [
    'tells other members at once that they cannot change it',
    ['ben'],
    { group: undefined, error: expect.stringContaining('administrators') },
  ],
])('the form of a group %s', async (_, admins, expected) => {
  const group = { admins, isNormal: () => true, isSpecialNetwork: () => false };
  TestBed.configureTestingModule({
    providers: [
      GroupEditViewModel,
      { provide: ErrorNotificationService, useValue: {} },
      { provide: GroupService, useValue: { groupModel: () => of(group) } },
      { provide: LoginService, useValue: { accountId: () => 'anna' } },
    ],
  });
  const viewModel = TestBed.inject(GroupEditViewModel);
  viewModel.params.set({ groupId: 'crew' });
  // Only the first value is taken, so the error has to be there at once. The leading undefined
  // group is needed because toMatchObject wants the key to exist even where undefined is expected.
  expect({ group: undefined, ...(await firstValueFrom(viewModel.view)) }).toMatchObject(expected);
});

import { TestBed } from '@angular/core/testing';
import { LostConnectionService } from '@core/requests/lost-connection.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { of } from 'rxjs';
import { LeaveGuardService } from './leave-guard.service';
import { LogoutGuardService } from './logout-guard.service';

it.each<[string, isLost: boolean, answer: true | undefined, mayLogOut: boolean]>([
  ['goes on at once with a connection', false, undefined, true],
  ['without one waits for an answer', true, undefined, false],
  ['without one goes on if the user wants that', true, true, true],
])('a logout %s', async (_, isLost, answer, mayLogOut) => {
  const open = vi.fn(() => of(answer));
  TestBed.configureTestingModule({
    providers: [
      { provide: LostConnectionService, useValue: { isLost: of(isLost) } },
      { provide: LeaveGuardService, useValue: { mayEndPage: () => Promise.resolve(true) } },
      { provide: GenericDialogService, useValue: { open } },
    ],
  });
  expect(await TestBed.inject(LogoutGuardService).mayLogOut()).toBe(mayLogOut);
  expect(open).toHaveBeenCalledTimes(isLost ? 1 : 0);
});

import { TestBed } from '@angular/core/testing';
import { ConnectionService } from '@core/requests/connection.service';
import { UnsentTextsService } from '@repositories/chat/unsent-texts.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { of } from 'rxjs';
import { LeaveGuardService } from './leave-guard.service';
import { LogoutGuardService } from './logout-guard.service';

it.each<[string, isLost: boolean, unsent: number, answer: true | undefined, mayLogOut: boolean, question?: RegExp]>([
  ['goes on at once with a connection', false, 1, undefined, true],
  ['is asked about without one', true, 0, undefined, false, /connection to log in again.*open the app\.$/],
  ['can lose messages', true, 1, true, true, /will be lost/],
])('a logout %s', async (_, isLost, unsent, answer, mayLogOut, question) => {
  const open = vi.fn((_options: { readonly text: string }) => of(answer));
  TestBed.configureTestingModule({
    providers: [
      { provide: ConnectionService, useValue: { isLost: of(isLost) } },
      { provide: LeaveGuardService, useValue: { mayEndPage: () => Promise.resolve(true) } },
      { provide: UnsentTextsService, useValue: { all: () => Array.from({ length: unsent }) } },
      { provide: GenericDialogService, useValue: { open } },
    ],
  });
  expect(await TestBed.inject(LogoutGuardService).mayLogOut()).toBe(mayLogOut);
  expect(open.mock.calls.map(([{ text }]) => text)).toEqual(question ? [expect.stringMatching(question)] : []);
});

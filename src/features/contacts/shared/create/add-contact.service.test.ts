import { TestBed } from '@angular/core/testing';
import { LoginService } from '@core/session/login.service';
import { SettingsLibRouteService } from '@navigation/screens/settings-lib-route.service';
import { BlockService } from '@repositories/block/block.service';
import { emailEntry } from '@repositories/contact/address-book-entry';
import { ContactService } from '@repositories/contact/contact.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { BehaviorSubject, of } from 'rxjs';
import { AddContactService } from './add-contact.service';

/**
 * Runs one whole case: the parameter is the final answer about blocking, after a first LOADING.
 */
function open(blocked: boolean | 'FAILED') {
  // Starts at LOADING so that the answer comes only after `add` has been subscribed to.
  const isAnyBlocked = new BehaviorSubject<boolean | 'LOADING' | 'FAILED'>('LOADING');
  const manage = vi.fn(() => of('added'));
  const gotoLogin = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: LoginService, useValue: { isLoggedIn: () => true } },
      { provide: BlockService, useValue: { isAnyBlocked: () => isAnyBlocked } },
      { provide: ContactService, useValue: { manage } },
      { provide: GenericDialogService, useValue: { open: () => of('SETTINGS') } },
      { provide: SettingsLibRouteService, useValue: { gotoLogin } },
    ],
  });
  const outcomes: unknown[] = [];
  TestBed.inject(AddContactService)
    .add(emailEntry({ email: 'ben@sample.test' }))
    .subscribe((it) => outcomes.push(it));
  // Nothing may come out yet. An `add` that took LOADING for an answer would fail here.
  expect(outcomes).toEqual([]);
  isAnyBlocked.next(blocked);
  // The calls are counted since the outcome alone would not show whether a request was sent or the
  // settings were opened.
  return { outcomes, isAdded: manage.mock.calls.length > 0, isInSettings: gotoLogin.mock.calls.length > 0 };
}

it.each([
  ['adds somebody', false, { outcomes: ['added'], isAdded: true, isInSettings: false }],
  [
    'refuses whom the user has blocked, and leads to where that ends',
    true,
    { outcomes: [expect.stringContaining('because you have blocked them')], isAdded: false, isInSettings: true },
  ],
  [
    'adds nobody while it is not known who is blocked',
    'FAILED' as const,
    { outcomes: [expect.stringContaining('went wrong')], isAdded: false, isInSettings: false },
  ],
])('%s', (_, blocked, expected) => expect(open(blocked)).toEqual(expected));

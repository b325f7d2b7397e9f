import { TestBed } from '@angular/core/testing';
import { Unfinished } from '@core/leaving/unfinished';
import { LostConnectionService } from '@core/requests/lost-connection.service';
import { SessionTabs } from '@core/push/session-tabs';
import { AccountStorageService } from '@core/session/account-storage.service';
import type { AccountKeys } from '@core/storage/storage-keys';
import type { StoragePlace } from '@core/storage/storage.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { of } from 'rxjs';
import { LeaveGuardService } from './leave-guard.service';
import { LogoutGuardService } from './logout-guard.service';

type Kept = readonly [AccountKeys[StoragePlace], unknown];
const empty = { items: [], order: { status: 'INITIAL' } };
const full = { items: [{ ticketCategoryId: 'threeDays' }], order: { status: 'INITIAL' } };
const named = { ...full, purchaser: { firstName: 'Lee' } };
const paid = { items: [{}], order: { status: 'SUCCESS' } };

interface Logout {
  readonly what: string;
  readonly isLost?: boolean;
  readonly isBusy?: true;
  readonly isTyped?: true;
  readonly kept?: Kept;
  /** Where the next user goes on. */
  readonly place?: string;
  readonly answer?: true;
  readonly asked: string;
  readonly mayLogOut: boolean;
}

const place = '/ngx-shop/expo;step=bookingDetails?threeDays=1';

it.each<Logout>([
  { what: 'goes on at once with a connection', asked: '', mayLogOut: true },
  { what: 'without one waits for an answer', isLost: true, asked: 'need a connection', mayLogOut: false },
  { what: 'without one goes on if the user wants that', isLost: true, answer: true, asked: 'need a connection', mayLogOut: true },
  { what: 'asks about a draft', kept: ['Mivora-chat-drafts', [['PAIR', 'Dear Ada']]], asked: 'Messages', mayLogOut: false },
  { what: 'goes on after a draft was sent', kept: ['Mivora-chat-drafts', []], asked: '', mayLogOut: true },
  { what: 'asks about tickets', kept: ['Mivora-ticket-shop-expo', full], answer: true, asked: 'tickets', mayLogOut: true },
  { what: 'takes along the tickets of the shop that is open', kept: ['Mivora-ticket-shop-expo', full], place, asked: '', mayLogOut: true },
  { what: 'asks there about names', kept: ['Mivora-ticket-shop-expo', named], place, asked: 'names', mayLogOut: false },
  {
    what: 'asks about tickets that its address lacks',
    kept: ['Mivora-ticket-shop-expo', full],
    place: '/ngx-shop/expo?day=1',
    asked: 'tickets',
    mayLogOut: false,
  },
  { what: 'asks there about others', kept: ['Mivora-ticket-shop-summit', full], place, asked: 'another event', mayLogOut: false },
  { what: 'goes on after a look at the shop', kept: ['Mivora-ticket-shop-expo', empty], asked: '', mayLogOut: true },
  {
    what: 'asks about answers',
    kept: ['Mivora-wanted-place', { questions: [{ answers: { position: 2 } }] }],
    asked: 'answers',
    mayLogOut: false,
  },
  { what: 'leaves a form alone to its own question', isTyped: true, asked: '', mayLogOut: true },
  { what: 'asks about a form together with the rest', isTyped: true, isBusy: true, answer: true, asked: 'typed', mayLogOut: true },
  { what: 'asks about other tabs', isBusy: true, asked: 'other tabs', mayLogOut: false },
  { what: 'goes on after an order', kept: ['Mivora-ticket-shop-expo', paid], asked: '', mayLogOut: true },
])('a logout $what', async ({ isLost = false, isBusy, isTyped, kept, place, answer, asked, mayLogOut }) => {
  sessionStorage.clear();
  const open = vi.fn((_: { text: string }) => of(answer));
  const mayEndPage = vi.fn(() => Promise.resolve(true));
  TestBed.configureTestingModule({
    providers: [
      { provide: LostConnectionService, useValue: { isLost: of(isLost) } },
      { provide: LeaveGuardService, useValue: { mayEndPage } },
      { provide: GenericDialogService, useValue: { open } },
      { provide: SessionTabs, useValue: { isAnyBusy: () => Promise.resolve(!!isBusy) } },
    ],
  });
  if (isTyped) TestBed.inject(Unfinished).add('TYPED', () => true);
  if (kept) TestBed.inject(AccountStorageService).set<StoragePlace>(kept[0], kept[1], 'TAB');
  expect(await TestBed.inject(LogoutGuardService).mayLogOut(place)).toBe(mayLogOut);
  expect(open.mock.calls.map(([{ text }]) => text)).toEqual(asked ? [expect.stringContaining(asked)] : []);
  expect(mayEndPage).toHaveBeenCalledTimes(asked ? 0 : 1); // which asks, too
});

/*
 * Checks who may add how many people to a meeting, by running the real view model on a store with
 * prepared data. Each case loads the event, ticks some new contacts and compares canSave and error
 * of the latest view. Nothing is saved here.
 */
import { TestBed } from '@angular/core/testing';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { AddContactService } from '@features/contacts/shared/create/add-contact.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { HistoryService } from '@navigation/history/history.service';
import { emailEntry } from '@repositories/contact/address-book-entry';
import type { EventJson } from '@repositories/event/event.api';
import { type InviteView, InviteViewModel } from './invite.view-model';

const only = 'Only administrators can change the event.';
const full = 'Maximum of 25 participants allowed';

it.each<[string, Partial<EventJson>, number, string | undefined]>([
  ['the last place of a call', { eventType: 'VIDEOCALL' }, 1, undefined],
  ['more than fit into a call', { eventType: 'VIDEOCALL' }, 2, full],
  ['as many as they like to a place', {}, 2, undefined],
  ['nobody as a plain participant', { iAmAdmin: false }, 1, only],
  ['somebody as a participant of an open meeting', { iAmAdmin: false, permission: 'OPEN' }, 1, undefined],
])('adds %s', async (_, json, count, error) => {
  vi.useFakeTimers();
  // The user and 23 guests make 24, so a call for 25 has one place left: one more fits, a second
  // makes 26.
  const rsvp = Object.fromEntries(['me', ...Array.from({ length: 23 }, (_, i) => `guest${i}`)].map((id) => [id, 'YES']));
  const model = { eventId: 'meeting', mtime: 1, eventType: 'GENERIC', iAmAdmin: true, rsvp, ...json };
  TestBed.configureTestingModule({
    providers: [
      { provide: AddContactService, useValue: { unlessBlocked: (_: unknown, send: () => unknown) => send() } },
      provideStoreWith(() => ({ success: true, eventById: { meeting: { success: true, model } } })),
      InviteViewModel,
      { provide: LoginService, useValue: { accountId: () => 'me' } },
      { provide: HistoryService, useValue: { hasReturned: false } },
      { provide: HistoryRouteService, useValue: {} },
    ],
  });
  const viewModel = TestBed.inject(InviteViewModel);
  let view!: InviteView;
  viewModel.view.subscribe((it) => (view = it));
  viewModel.params.set({ eventId: 'meeting' });
  // Gives the event time to load under the fake timers, so that the later expectations need no
  // waiting.
  await vi.advanceTimersByTimeAsync(1000);
  vi.useRealTimers();
  // Nobody is ticked yet, which alone keeps saving off, even where the user may invite.
  expect(view.canSave).toBe(false);
  for (let i = 0; i < count; i++) viewModel.selection.add(emailEntry({ email: `new${i}@sample.test` }));
  expect(view).toMatchObject({ canSave: !error, error });
});
